"""Pictures as files."""
from pathlib import Path
import numpy as np
from PIL import Image
from scipy import ndimage

CONTENT = Path(__file__).parents[2] / 'content'


def halved(colours, covered):
    alpha = covered[..., None].astype(np.float32)
    rows, columns = (side // 2 for side in covered.shape)
    image = np.concatenate([colours * alpha, alpha], -1)[:rows * 2, :columns * 2].reshape(rows, 2, columns, 2, 4).mean((1, 3))
    image[..., :3] /= np.maximum(image[..., 3:], 1e-6)
    return image


def trimmed(image, least=0.012, margin=1):
    rows, columns = (np.flatnonzero((image[..., 3] > least).any(axis)) for axis in (1, 0))
    top, left = max(rows[0] - margin, 0), max(columns[0] - margin, 0)
    return image[top:rows[-1] + 1 + margin, left:columns[-1] + 1 + margin], left, top


def picture_of(image):
    return Image.fromarray((np.clip(image, 0, 1) * 255 + 0.5).astype(np.uint8), 'RGBA')


def save(image, path):
    """Clear pixels take their neighbours' colour, or edges turn dark when the picture is scaled."""
    seen = image[..., 3] > 0.02
    row, column = ndimage.distance_transform_edt(~seen, return_distances=False, return_indices=True)
    picture_of(np.dstack([image[row, column, :3], image[..., 3]])).save(path, quality=88, method=6, alpha_quality=95)
