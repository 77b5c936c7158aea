using Nelvora.Engine;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>The head of an animal's picture. It seems round, since the face moves on it, and it shows a mood.</summary>
public sealed class AnimalHead
{
    private const float FaceTurn = 0.034f;

    private readonly Limb _ears = new("ears", new Rect(0, 0, 1, 0.75f), new Vector2(0.5f, 0.34f)),
        _skull = new("head", new Rect(0, 0, 1, 0.75f), new Vector2(0.5f, 0.52f)),
        _face = new("face", new Rect(0.15f, 0, 0.7f, 0.75f), new Vector2(0.5f, 0.35f));
    private readonly Blinking _blinking, _faceBlinking;
    private float _size;

    public AnimalHead(float phase)
    {
        SceneObject = Group(0, 0, _ears.Image, _skull.Image, _face.Image).Fill();
        Place.Pivot = new Vector2(0.5f, 0.47f);
        _blinking = _skull.Image.SceneObject.Add(new Blinking(phase));
        _faceBlinking = _face.Image.SceneObject.Add(new Blinking(phase));
    }

    public SceneObject SceneObject { get; }
    public RectTransform Place => Placing.RectOf(SceneObject);

    /// <param name="room">The room of the whole animal.</param>
    public void Show(string picture, float size, Vector2 room)
    {
        _size = size;
        var parts = PartsOf(picture);
        if (!(SceneObject.Active = parts.Contains("head")))
            return;
        if (_ears.Image.SceneObject.Active = parts.Contains("ears"))
            _ears.Show(picture, size, room);
        var hasFace = _face.Image.SceneObject.Active = parts.Contains("face");
        string[] others = hasFace ? ["ears", "face"] : ["ears"];
        var skull = _skull.Show(picture, size, room, others);
        _blinking.Faces = (skull, parts.Contains("eyes") && !hasFace ? _skull.In(Mood.Blinking, picture, size, others) : skull, skull);
        if (!hasFace)
            return;
        _faceBlinking.Faces = (_face.Show(picture, size, room), _face.In(Mood.Blinking, picture, size), _face.In(Mood.Laughing, picture, size));
        _faceBlinking.Rarer = mood => _face.In(mood, picture, size);
    }

    /// <param name="look">1 to the right, -1 to the left.</param>
    public void Turn(float look, Mood mood)
    {
        _face.Place.MotionOffset = new Vector2(_size * FaceTurn * look, 0);
        _face.Place.MotionScale = new Vector2(1 - 0.06f * MathF.Abs(look), 1);
        _faceBlinking.Mood = mood;
        // Whose eyes are drawn on the head itself can only close them.
        _blinking.Mood = mood == Mood.Blinking ? mood : Mood.Awake;
    }

    /// <summary>Ears come a moment later than the head.</summary>
    public void Flutter(float height, float angle)
    {
        _ears.Place.MotionScale = new Vector2(1, height);
        _ears.Place.MotionAngle = angle;
    }
}
