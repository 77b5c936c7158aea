using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace NewBoardEngine.Blockers;

/// <summary>Says one sentence about the thing in the middle of the screen. A tap leads on once there was time to read.</summary>
public class BlockerTutorialPopup : PopupViewBase, IEachFrame
{
    internal const float ThingSize = 260;

    private const float LightSize = 620, SignSize = 190, BubbleWidth = 760, Margin = 0.05f;

    private readonly SceneObject background, _thing, _goOn;
    private readonly LessonBubble container = new(BubbleWidth);
    private BlockersTutorialViewData? _popupData;
    private readonly string _words;
    private bool _isInputLocked = true;

    /// <param name="picture">The picture of a thing that can't be seen on the board.</param>
    /// <param name="sign">The picture at the thing's corner.</param>
    /// <param name="height">The height of the thing. The bubble is above it.</param>
    public BlockerTutorialPopup(string words, string? picture = null, string? sign = null, float height = ThingSize)
    {
        var root = Screen(
            background = Spotlight(LightSize).At(0, 0),
            Glass().Add(_goOn = TapHint("Tap to go on", isOnBoard: true).Whole).Add(new AnyTouch(OnClick)).SceneObject,
            _thing = Group(ThingSize, height).At(0, 0),
            container).With(this);
        if (picture != null)
            _thing.Add(Icon(picture, ThingSize).At(0, 0));
        if (sign != null)
            _thing.Add(Icon(sign, SignSize).At(ThingSize / 2, ThingSize / 2));
        canvas = root.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Tutorial;
        _words = words;
        _showScenario = [Call(Arrive), Meanwhile(Fade(background, 1, from: 0)), Show(background, _thing)];
        _hideScenario = [Fade(root, 0), Call(Depart)];
    }

    public string BlockerName { get; set; } = "";

    /// <summary>For how many seconds a tap doesn't lead on.</summary>
    public float InputLockDuration { get; init; } = 2;

    public virtual void Initialize(BlockersTutorialViewData data)
    {
        _popupData = data;
        OnClosed += Leave;
        SceneObject.Active = true;
        background.Active = false;
        _thing.Active = false;
        _goOn.Active = false;
        container.SceneObject.Active = false;
        ScenarioBase takeTaps = [Pause(InputLockDuration), Show(_goOn), Call(() => { _isInputLocked = false; })];
        takeTaps.ExecuteSafe();
    }

    public virtual void SetTutorialData(IBlockerTutorialViewData viewData) { }

    public virtual void OnClick()
    {
        if (_isInputLocked)
            return;
        _isInputLocked = true;
        Close();
    }

    /// <summary>The window's size may change while the lesson is open.</summary>
    public void EachFrame()
    {
        if (container.SceneObject.Active)
            container.PointAt(Placing.RectOf(_thing), Margin);
    }

    /// <summary>Brings the thing into the middle, and says what it is.</summary>
    protected virtual Task Arrive()
    {
        Say();
        return Task.CompletedTask;
    }

    protected virtual Task Depart() => Task.CompletedTask;

    /// <summary>Turns the light, and with it the words, to a place on the board.</summary>
    protected void TurnLightTo(Vector3 place)
    {
        foreach (var part in (ReadOnlySpan<SceneObject>)[background, _thing])
            part.Transform.Position = OnCanvas.PlaceOf(place, part.Transform.Position.Z);
    }

    /// <summary>Places the words now, so that they are beside the thing from the first frame on.</summary>
    protected void Say()
    {
        container.Say(_words);
        EachFrame();
    }

    private void Leave()
    {
        OnClosed -= Leave;
        _popupData?.Closed(BlockerName);
        SceneObject.Destroy();
    }
}
