using Nelvora.Engine.Motion;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Presentation.Scenarios;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Tells the player that a boost was unlocked, or explains what boosts are, while a hand points at their button.</summary>
internal sealed class MergeChainPowerBoostTooltipView : Component, IEachFrame
{
    private const float HandScale = 0.8f, FromTheLeft = 236, Tap = 30, TapSeconds = 0.4f;

    private readonly SceneObject _box;
    private readonly SceneObject? _button;
    private readonly TutorialHandController _hand = new();
    private readonly float _seconds;
    private readonly TaskCompletionSource _learnt = new();

    /// <param name="boost">The multiplier that was unlocked.</param>
    public MergeChainPowerBoostTooltipView(int boost) : this(null, 1.8f)
    {
        var words = Ribbon("", 760);
        words.SetLocalization("MERGE_BOOST", "New boost: x{0}!", boost);
        _box.Add(words.Whole.Bottom(0));
    }

    /// <param name="button">The button that the player doesn't know yet.</param>
    public MergeChainPowerBoostTooltipView(SceneObject button) : this(button, 5)
    {
        var lesson = Panel(
            900, 300, Label("Tap \"Boost\": then each seed costs more energy, but is a better plant!", Ink.At(54), 800, lines: 3).At(0, 0));
        _box.Add(lesson.Bottom(-210));
    }

    private MergeChainPowerBoostTooltipView(SceneObject? button, float seconds)
    {
        _button = button;
        _seconds = seconds;
        _box = Group(760, 400, Glow(760).At(0, 60), Icon("wateringCanStar", 300).Top(-40)).At(0, 160);
        _hand.Transform.LocalScale = new Vector3(-HandScale, HandScale, 1);
        Group(0, 0, _box, _hand.Turn(FromTheLeft).Off()).Fill().With(this);
    }

    /// <summary>The bubble is above, so that the button's name stays visible.</summary>
    public void EachFrame()
    {
        if (!_button.Alive())
            return;
        _hand.Activate();
        _hand.SetPosition(Placing.RectOf(_button).ToWorld(new Vector3(0, Placing.RectOf(_button).Size.Y / 2 - 10, 0)));
    }

    /// <summary>Call it when the player has done what the tooltip asks for.</summary>
    public void Leave() => _learnt.TrySetResult();

    /// <summary>Completes when the tooltip has gone.</summary>
    public async Task Show()
    {
        _ = PartMotion.Of(_hand.Finger).Offset(new Vector2(Tap, -Tap), TapSeconds).Ease(Ease.InOutSine).Loop(-1, LoopMode.BackAndForth);
        _ = PartMotion.Of(_box).Scale(1, 0.4f).From(new Vector2(0.3f)).Ease(Ease.OutBack);
        await await Task.WhenAny(Wait.Seconds(_seconds, Token), _learnt.Task);
        await PartMotion.Of(SceneObject).Alpha(0, 0.3f);
        SceneObject.Destroy();
    }
}
