import { textIndex } from '../core/text-index'

/** The dealers: what their certification and their shop pages hold. */
export const dealersSchema = `
  create table dealers (
    id integer primary key,
    -- Texts in three languages.
    enterpriseName text,
    companyIntro text default '{}',
    companyAddress text default '{}',
    shopCity text default '{}',
    shopAddress text default '{}',
    notice text default '{}',
    -- 1 approved, 0 under review, -1 rejected.
    auditStatus integer default 0,
    rejectReason text default '{}',
    licenseImg text default '',
    dealerType text default 'partner',
    tier text default '',
    logo text default '',
    avatar text default '',
    banner text default '',
    listImage text default '',
    companyRegDate text default '',
    creditCode text default '',
    legalRep text default '',
    feishuWebhook text default '',
    countryCode text default '',
    provinceCode text default '',
    cityCode text default '',
    districtCode text default '',
    contactName text default '',
    contactPhone text default '',
    contactWechat text default '',
    contactWhatsapp text default '',
    contactTelegram text default '',
    contactInstagram text default '',
    contactEmail text default '',
    latitude real,
    longitude real,
    -- Lists and records as JSON.
    storefrontImages text default '[]',
    introVideos text default '[]',
    bizHours text,
    mainBrands text default '[]',
    scopeTags text default '[]',
    serviceTags text default '[]',
    tradeModes text default '[]',
    exportMarkets text default '[]',
    scale text,
    socialLinks text default '[]',
    search text default '',
    createdAt text
  );
  ${textIndex('dealers')}
`
