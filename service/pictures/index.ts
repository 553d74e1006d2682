/*
 * Turns scenes into JPEG files on request. At load, the scene lists are merged and flattened into
 * a map from numbered names to scenes. A request looks up its scene there, then reuses or starts
 * the rendering for that width.
 */
import sharp from 'sharp'
import { toSvg, type Scene } from './draw'
import { avatars } from './people'
import { appliances } from './scenes/appliances'
import { buildings } from './scenes/buildings'
import { cars } from './scenes/cars'
import { classroom } from './scenes/classroom'
import { community } from './scenes/community'
import { devices } from './scenes/devices'
import { dishes } from './scenes/dishes'
import { harvest } from './scenes/harvest'
import { homes } from './scenes/homes'
import { household } from './scenes/household'
import { leisure } from './scenes/leisure'
import { lessons } from './scenes/lessons'
import { meetings } from './scenes/meetings'
import { outdoors } from './scenes/outdoors'
import { outings } from './scenes/outings'
import { pantry } from './scenes/pantry'
import { pets } from './scenes/pets'
import { produce } from './scenes/produce'
import { restaurants } from './scenes/restaurants'
import { shop } from './scenes/shop'
import { wear } from './scenes/wear'
import { wide } from './scenes/wide'

// Each scene numbers its pictures: bicycle-1, bicycle-2.
const scenes: Record<string, Scene[]> = {
  ...avatars,
  ...appliances,
  ...buildings,
  ...cars,
  ...classroom,
  ...community,
  ...devices,
  ...dishes,
  ...harvest,
  ...homes,
  ...household,
  ...leisure,
  ...lessons,
  ...meetings,
  ...outdoors,
  ...outings,
  ...pantry,
  ...pets,
  ...produce,
  ...restaurants,
  ...shop,
  ...wear,
  ...wide,
}

/**
 * Numbers start at 1, so the first variant of avatar becomes avatar-1. Reordering a list therefore
 * changes which picture a name stands for.
 */
const pictures = new Map<string, Scene>(
  Object.entries(scenes).flatMap(([name, variants]) =>
    variants.map((scene, i) => [`${name}-${i + 1}`, scene] as const),
  ),
)

export const pictureNames: readonly string[] = [...pictures.keys()]

/**
 * Holds promises instead of finished files, so requests arriving during a rendering share it. They
 * also share the resulting Buffer, which callers must not modify.
 */
const drawn = new Map<string, Promise<Buffer>>()

/** The named picture as a JPEG of that width, or null when there is none of that name. */
export async function pictureFile(name: string, width: number): Promise<Buffer | null> {
  const scene = pictures.get(name)
  if (!scene) return null
  // The width is part of the key because each width is a separate rendering.
  const key = `${name} ${width}`
  const file =
    drawn.get(key) ??
    sharp(Buffer.from(toSvg(scene, width)))
      .jpeg({ quality: 72 })
      .toBuffer()
  // Stored before anything is awaited, so no second call can slip in between.
  drawn.set(key, file)
  return file
}
