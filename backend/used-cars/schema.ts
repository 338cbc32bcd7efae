import { textIndex } from '../core/text-index'

/** An order of the lists. Its index holds all that they filter by, so that only cars that are shown are read in full. */
const listIndex = (name: string, order: string) => `
  create index vehicles_${name} on vehicles (${order}, id desc, isRecommended, createdAt, dealerId, brandId, seriesId,
    modelId, price, suggestedPrice, year, mileage, energyType, gearboxType, driveType, bodyStructure, emissionStandard,
    displacement, colorExterior, countryCode, provinceCode, cityCode, highlightIds, lockedBy)
    where auditStatus = 1 and status = 1;`

/** The listings of used cars, which merchants write and buyers read. */
export const vehiclesSchema = `
  create table vehicles (
    id integer primary key autoincrement,
    -- Null once the dealer has deleted the listing.
    dealerId integer references dealers,
    -- The member of the dealer who has published it.
    publisherId integer,
    -- Texts in three languages.
    title text,
    description text default '{}',
    coverImage text default '',
    brandId integer,
    seriesId integer,
    modelId integer,
    year integer,
    -- Units of 10 000 km.
    mileage real,
    price integer,
    suggestedPrice integer default 0,
    colorExterior text default '',
    colorInterior text default '',
    energyType text default '',
    displacement text default '',
    powerHp integer default 0,
    gearboxType text default '',
    emissionStandard text default '',
    driveType text default '',
    bodyStructure text default '',
    countryCode text default '',
    provinceCode text default '',
    cityCode text default '',
    districtCode text default '',
    vin text default '',
    regDate text default '',
    manufactureDate text default '',
    insuranceDueDate text default '',
    -- Null when never given.
    transferCount integer,
    keyCount integer,
    -- 1 on sale, 0 off sale, 2 sold, 3 pending review.
    status integer default 3,
    -- 1 approved, 0 under review, -1 rejected.
    auditStatus integer default 0,
    rejectReason text default '{}',
    -- The buyer whose order holds the car, 0 when it is free.
    lockedBy integer default 0,
    isRecommended integer default 0,
    -- A list of {category, url}, the urls being object keys.
    images text default '[]',
    tagIds text default '[]',
    highlightIds text default '[]',
    drivingLicenceUrl text default '',
    -- The words by which a search finds it.
    search text default '',
    createdAt text
  );
  create index vehicles_dealer on vehicles (dealerId, status, auditStatus);
  create index vehicles_own on vehicles (dealerId, createdAt desc, id desc);
  create index vehicles_publisher on vehicles (publisherId, createdAt);
  create index vehicles_lockedBy on vehicles (lockedBy) where lockedBy <> 0;
  ${listIndex('recommended', 'isRecommended desc, createdAt desc')}
  ${listIndex('shop', 'dealerId, isRecommended desc, createdAt desc')}
  ${listIndex('price', 'price')}
  ${listIndex('mileage', 'mileage')}
  ${listIndex('year', 'year desc')}
  ${listIndex('value', '1.0 * price / suggestedPrice')}
  ${listIndex('series', 'brandId, seriesId')}
  ${textIndex('vehicles', 'vin')}
  create table vehicleViews (
    vehicleId integer, day text, count integer, primary key (vehicleId, day)
  ) without rowid;
`
