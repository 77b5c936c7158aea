using Nelvora.Engine;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A part of an animal that turns about its joint. Frame and joint are shares of the whole picture, from its upper left corner. They are the same for
/// all animals, which are drawn to one measure.
/// </summary>
/// <param name="id">The part's id in the picture's file.</param>
/// <param name="frame">The largest area of the picture that the part can cover.</param>
internal sealed class Limb(string id, Rect frame, Vector2 joint)
{
    public string Id => id;
    public Image Image { get; } = new SceneObject(id, new RectTransform()).Add(new Image());

    public RectTransform Place => (RectTransform)Image.SceneObject.Transform;

    /// <param name="room">The room of the whole picture on the canvas.</param>
    /// <param name="without">Other limbs that are drawn within this one.</param>
    public Sprite Show(string picture, float size, Vector2 room, params string[] without)
    {
        var middle = (frame.Center - new Vector2(0.5f)) * room;
        Place.SizeDelta = frame.Size * room;
        Image.SceneObject.At(middle.X, -middle.Y);
        var pivot = (joint - frame.Min) / frame.Size;
        Place.Pivot = pivot with { Y = 1 - pivot.Y };
        return Image.Sprite = Pieces.LimbOf(picture, size, id, without, frame);
    }

    public Sprite In(Mood mood, string picture, float size, params string[] without) => Pieces.LimbOf(picture, size, id, without, frame, mood);
}
