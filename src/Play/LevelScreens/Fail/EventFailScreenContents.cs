using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>How an event shows what the player would lose.</summary>
/// <param name="DescriptionKey">Says it.</param>
public sealed record AreYouSureAssets(Sprite Sprite, string DescriptionKey);

/// <summary>A row of missions that counts levels.</summary>
public interface IGenericProgressAreYouSureController
{
    bool ShouldDisplay { get; }

    /// <summary>Called when the content is shown.</summary>
    void Activate();
    AreYouSureAssets? GetAreYouSureAssets();
}

/// <summary>A race that counts levels.</summary>
public interface ITournamentAreYouSureController : IGenericProgressAreYouSureController
{
    /// <summary>The multiplier with which the level would have counted for the event.</summary>
    int GetMultiplier();
}

/// <summary>Speaks for one event.</summary>
public abstract class EventFailScreenContent<T> : FailScreenContent where T : class, IGenericProgressAreYouSureController
{
    private const string defaultDescription = "You will lose what you have collected!";

    private readonly Image _image;
    private readonly Sprite? _defaultSprite;
    private IReadOnlyList<T> _events = [];
    private readonly LocalizedText _text = Label(defaultDescription, LargeInk, 840, lines: 2);

    protected EventFailScreenContent(string icon) : this(Icon(icon, 350)) { }

    private EventFailScreenContent(Image picture) : base(picture, "")
    {
        _image = picture;
        _defaultSprite = picture.Sprite;
        SceneObject.Add(_text.Top(PictureHeight + 50));
    }

    protected T? Chosen { get; private set; }

    [Inject]
    public void Construct(IReadOnlyList<T> events) => _events = events;

    public sealed override bool ShouldDisplay()
    {
        var events = _events.Where(static one => one.ShouldDisplay).ToList();
        return (Chosen = events.Count == 0 ? null : Choose(events)) != null;
    }

    public override void Activate()
    {
        Chosen?.Activate();
        var assets = Chosen?.GetAreYouSureAssets();
        _image.Sprite = assets?.Sprite ?? _defaultSprite;
        _text.SetLocalization(assets?.DescriptionKey ?? _text.LocalizedKey, defaultDescription);
        base.Activate();
    }

    protected virtual T Choose(List<T> events) => events[0];
}

public sealed class GenericProgressFailScreenContent() : EventFailScreenContent<IGenericProgressAreYouSureController>("target");

/// <summary>The message of a tournament. If several are running, only one of them is shown.</summary>
public sealed class TournamentFailScreenContent : EventFailScreenContent<ITournamentAreYouSureController>
{
    private readonly LocalizedText multiplierText = Tag("", 150, Orange, 90);

    public TournamentFailScreenContent() : base("trophy") => SceneObject.Add(multiplierText.At(150, -130));

    public override void Activate()
    {
        multiplierText.SetNonLocalizedText($"x{Chosen?.GetMultiplier()}");
        base.Activate();
    }

    protected override ITournamentAreYouSureController Choose(List<ITournamentAreYouSureController> events) =>
        events[GameRandom.Shared.Range(0, events.Count)];
}
