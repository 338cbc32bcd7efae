import { texts } from '../core/texts'

/** What sellers write of a car, besides the facts. */
export const DESCRIPTIONS = [
  texts(
    '私家车，全程 4S 店保养，无事故无水泡。原版车漆，内饰九成新，随车两把钥匙和完整保养手册。',
    'Privately owned, always serviced by the brand’s own workshop. No accidents, no water damage. Original paint, clean cabin, two keys and the full service book.',
    'Частный владелец, обслуживание только у официального дилера. Без аварий и затоплений. Родная краска, чистый салон, два ключа и сервисная книжка.',
  ),
  texts(
    '车况良好，右后门有轻微补漆，聊天中可发细节照片。轮胎去年更换，发动机和变速箱工作正常。',
    'In good order. The right rear door was touched up; ask for a close-up in the chat. Tires are one year old; engine and gearbox run as they should.',
    'Хорошее состояние. Правая задняя дверь подкрашена, фото крупным планом пришлём в чате. Шины прошлого года, двигатель и коробка работают исправно.',
  ),
  texts(
    '公司用车，高速里程为主，按时保养。可安排视频看车，出口文件三个工作日内备齐。',
    'A company car with mostly highway mileage, serviced on time. We can show it by video call; export papers are ready within three working days.',
    'Служебный автомобиль, пробег в основном по трассе, обслуживание по регламенту. Покажем по видеосвязи; экспортные документы — за три рабочих дня.',
  ),
  texts(
    '日常代步用车，车况良好。支持第三方检测，提车前可再次验车。',
    'An everyday car in good condition. Independent inspection is welcome, and you can check the car again before it ships.',
    'Автомобиль на каждый день, в хорошем состоянии. Можно провести независимую проверку и ещё раз осмотреть автомобиль перед отправкой.',
  ),
  texts(
    '冬季配置齐全：座椅和方向盘加热、前挡加热。已更换中英文双语车机。',
    'Ready for winter: heated seats, steering wheel and windshield. The display has been set up in English.',
    'Готов к зиме: подогрев сидений, руля и лобового стекла. Мультимедиа переведена на английский.',
  ),
]
