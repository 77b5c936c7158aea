"""Makes drawn parts round: each is brighter at its upper left, and darker at its lower right."""
import numpy as np
from scipy import ndimage
from ink import BALANCE, mix, step

SHADY, SOFT = np.array([0.66, 0.66, 0.88], np.float32), 1.6


def sunlit(image, ground):
    """A part is what a line surrounds. The ground has light of its own."""
    colours, covered = image[..., :3], image[..., 3]
    bright = colours @ BALANCE
    inside = (covered > 0.97) & (ndimage.grey_closing(bright, size=(9, 9)) - bright < 0.14)
    parts, count = ndimage.label(inside)
    numbers = parts.ravel()
    sizes = np.maximum(np.bincount(numbers, minlength=count + 1), 1)

    def mean(values):
        return np.bincount(numbers, values.ravel(), count + 1) / sizes
    places = np.indices(covered.shape, np.float32)
    down, across = (each - mean(each)[parts] for each in places)
    # Also a narrow part is lit as if it were as thick as it is long.
    reach = 2 * np.sqrt(np.maximum(mean(down ** 2), mean(across ** 2))) + 2
    light = -np.clip((0.62 * across + 0.78 * down) / reach[parts], -1.1, 1.1) * step(90, 360, sizes)[parts] * (inside & ~ground)
    light = (ndimage.gaussian_filter(light, SOFT) / np.maximum(ndimage.gaussian_filter(inside.astype(np.float32), SOFT), 0.5))[..., None]
    lit = mix(colours, np.minimum(colours * 1.22 + 0.08, 1), np.clip(light, 0, 1)) * (1 - np.clip(-light, 0, 1) * 1.1 * (1 - SHADY))
    return np.dstack([np.clip(lit, 0, 1), covered]).astype(np.float32)
