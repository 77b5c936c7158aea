/*
 * Walks a tree that Templates.Create has just built, parents before children, and lets the entry
 * swap the pictures of the parts it names and shift, scale or turn them, while other parts keep
 * the template's values.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Views;

/// <summary>Applies the pictures and places of a look to a new tree, by the names of its parts.</summary>
internal static class Dressing
{
    public static void Dress(SceneObject part, BundleEntry look)
    {
        if (part.Name.Length > 0)
        {
            if (look.Pictures?.GetValueOrDefault(part.Name) is { } picture && part.Get<Image>() is { } image)
                image.Sprite = Find(look, picture);
            if (look.Numbers is { Count: > 0 } && part.Transform is RectTransform place)
                Place(part.Name, place, look);
        }
        foreach (var child in part)
            Dress(child, look);
    }

    /// <summary>
    /// The bundle's own picture wins over the game's picture of the same name.
    /// </summary>
    private static Sprite Find(BundleEntry look, string picture) =>
        look.FindPicture(picture) ?? GameHost.Current.Part<SpriteAtlas>().Find(picture)
        ?? throw new BadInputException($"neither the bundle nor the game has a picture {picture}");

    private static void Place(string name, RectTransform place, BundleEntry look)
    {
        place.AnchoredPosition += new Vector2(look.Number($"{name}.x", 0), look.Number($"{name}.y", 0));
        // Scales both sides alike until the height equals the size: 200 by 100 with a size of 50
        // becomes 100 by 50. The height is the divisor, so it must be above zero.
        if (look.Number($"{name}.size", 0) is > 0 and var size && place.SizeDelta.Y > 0)
            place.SizeDelta *= size / place.SizeDelta.Y;
        if (look.Number($"{name}.turn", 0) is not 0 and var degrees)
            place.LocalAngles = new Vector3(0, 0, degrees);
    }
}
