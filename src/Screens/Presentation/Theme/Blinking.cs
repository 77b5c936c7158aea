using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A face that shows its mood, and closes the eyes for a moment now and then.</summary>
public sealed class Blinking(float phase) : Component, IEachFrame
{
    private const float Seconds = 3.4f, ClosedSeconds = 0.13f;

    private Sprite? _rare;

    /// <summary>The picture with open eyes, with closed ones, and laughing.</summary>
    public (Sprite? Open, Sprite? Closed, Sprite? Laughing) Faces { get; set; }

    /// <summary>The pictures of other moods are created when they are first needed.</summary>
    public Func<Mood, Sprite?> Rarer
    {
        private get;
        set
        {
            field = value;
            _rare = null;
        }
    } = static _ => null;

    public Mood Mood
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _rare = null;
        }
    }

    public void EachFrame()
    {
        var blinks = (GameHost.Current.Clock.Now + phase * Seconds) % Seconds < ClosedSeconds;
        SceneObject.Get<Image>()!.Sprite = Mood switch
        {
            Mood.Awake => blinks ? Faces.Closed : Faces.Open,
            Mood.Blinking => Faces.Closed,
            Mood.Laughing => Faces.Laughing,
            Mood.Frightened or Mood.Panting => _rare ??= Rarer(Mood),
        };
    }
}
