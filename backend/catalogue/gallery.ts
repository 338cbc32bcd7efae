/*
 * Lists the pictures of a car as keys, one for each shot in a fixed order, and turns such a list
 * into numbered images with addresses.
 */
import type { VehicleImage, VehicleImageCategory } from '../../src/api/vehicles'
import { carKey, type CarLook, type CarView } from '../pictures'

/** What a seller photographs, in the order of a gallery. */
const SHOTS: [CarView, VehicleImageCategory][] = [
  ['front34', 'main'],
  ['side', 'side'],
  ['rear34', 'rear'],
  ['front', 'front45'],
  ['rear', 'rear'],
  ['interior', 'console'],
  ['dials', 'dashboard_detail'],
  ['screen', 'front_seat'],
  ['boot', 'rear_seat'],
  ['wheel', 'inspection'],
  ['engine', 'inspection'],
]

/** Pictures of one car, as keys. */
export const galleryOf = (
  look: CarLook,
  scene?: Parameters<typeof carKey>[2],
): Omit<VehicleImage, 'id' | 'sort'>[] =>
  SHOTS.map(([view, category]) => ({ category, url: carKey(look, view, scene) }))

/**
 * Numbers count from 1 in the order given, so an id is unique within one gallery only. Without an
 * address function the keys stay as they are.
 */
export const asImages = (
  gallery: Omit<VehicleImage, 'id' | 'sort'>[],
  address: (key: string) => string = (key) => key,
): VehicleImage[] =>
  gallery.map(({ category, url }, index) => ({
    id: index + 1,
    category,
    url: address(url),
    sort: index + 1,
  }))
