import { cityRegion, region } from '../region-seed'

// prettier-ignore
export const EMIRATES = region('ARE000000', '阿联酋', 'United Arab Emirates', 'ОАЭ',
  cityRegion('AE-AZ', 'AUH', '阿布扎比', 'Abu Dhabi', 'Абу-Даби'),
  cityRegion('AE-AJ', 'QAJ', '阿治曼', 'Ajman', 'Аджман'),
  region('AE-DU', '迪拜', 'Dubai', 'Дубай',
    region('AE-DU-DXB', '迪拜', 'Dubai', 'Дубай'),
    // Cars are traded in its free zone. Older addresses have it as a district of the city.
    region('AE-DU-DXB-J', '杰贝阿里', 'Jebel Ali', 'Джебель-Али')),
  cityRegion('AE-FU', 'FJR', '富查伊拉', 'Fujairah', 'Фуджейра'),
  cityRegion('AE-RK', 'RKT', '哈伊马角', 'Ras Al Khaimah', 'Рас-эль-Хайма'),
  cityRegion('AE-SH', 'SHJ', '沙迦', 'Sharjah', 'Шарджа'),
  cityRegion('AE-UQ', 'QIW', '乌姆盖万', 'Umm Al Quwain', 'Умм-эль-Кувейн'))
