/*
 * Shows the stage number, the ink left with its three stars, and the clock. Initialize subscribes
 * to the observable values of a stage state, and Deinitialize unsubscribes and restores full ink
 * and all stars, so one view can serve many attempts. Line length moves the bar and pencil, the
 * star count plays the losses, and the time left feeds the timer view, which stays hidden until
 * the drawing is complete. The star positions and InkLeft share the same division into thirds and
 * must be changed together.
 */
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.UI;

/// <summary>The stage's number, the ink with its stars, and the clock, which comes when the line is drawn.</summary>
public sealed class SaveThePiggyHUDView : GameView
{
    private const float BarWidth = 640, BarHeight = 62;

    private readonly Listeners _signals = new();
    private readonly SaveThePiggyTimerView _timerView = new();
    private readonly LocalizedText _stageText = Ribbon("", 560, Orange, 132);
    private readonly CommonProgressBar _ink = ProgressBar(BarWidth, BarHeight, Violet);
    private readonly SceneObject _pencil;
    private readonly SceneObject[] _stars;
    private readonly ScenarioBase[] _lostStar;
    private SaveThePiggyStageState? _stageState;
    /// <summary>
    /// The number of stars still shown as full, which is also one more than the index of the next
    /// star to lose.
    /// </summary>
    private int _starsLeft;

    public SaveThePiggyHUDView()
    {
        // Puts each star 20 to the right of the start of its third, measured from the bar's
        // centre: about -300, -87 and 127 for a width of 640. The last star thus belongs to the
        // ink that is used first.
        var places = Enumerable.Range(0, 3).Select(static third => (third / 3f - 0.5f) * BarWidth + 20).ToArray();
        _stars = [.. places.Select(static place => Icon("star", 98).At(place, 0).SceneObject)];
        // The empty stars lie at the same places as the full ones, so a lost star leaves its empty
        // outline behind.
        Group(0, 0,
            _stageText.Top(66),
            Group(BarWidth, 110, [
                _ink, .. places.Select(static place => Icon("starEmpty", 98).At(place, 0).SceneObject),
                .. _stars, _pencil = Icon("pencil", 104).At(0, 0)])
                .Top(246),
            _timerView.Corner(Vector2.One, 44, 58))
            .With(this);
        // One scenario for each star, in the same order as _stars, so both arrays take the same
        // index.
        _lostStar = Array.ConvertAll<SceneObject, ScenarioBase>(
            _stars, static star => [Meanwhile(Fade(star, 0, 0.3f)), Shift(star, y: -70, seconds: 0.3f), Hide(star)]);
    }

    public void Initialize(SaveThePiggyStageState stageState)
    {
        // Drops the subscriptions to an earlier state and resets the stars first; otherwise two
        // states could drive the same bar.
        Deinitialize();
        _stageState = stageState;
        _timerView.SceneObject.Active = false;
        _timerView.Initialize(stageState.LevelDuration);
        _stageText.SetLocalization("secondary_core_stage", "Stage {0}", stageState.StageData.StageIndex + 1);
        stageState.Stars.OnValueChanged += OnStarsChanged;
        stageState.TimeLeft.OnValueChanged += _timerView.UpdateTimer;
        stageState.CurrentLineLength.OnValueChanged += OnLineLengthChanged;
        _signals.Listen<SaveThePiggyDrawingCompleteSignal>((LineData _) => _timerView.Appear());
    }

    public void Deinitialize()
    {
        _signals.End();
        // Null before the first Initialize and after an earlier Deinitialize; the reset below runs
        // all the same.
        if (_stageState is { } state)
        {
            state.Stars.OnValueChanged -= OnStarsChanged;
            state.TimeLeft.OnValueChanged -= _timerView.UpdateTimer;
            state.CurrentLineLength.OnValueChanged -= OnLineLengthChanged;
        }
        // Cleared only after unsubscribing, because the handlers read it without a null check.
        _stageState = null;
        _starsLeft = _stars.Length;
        // Reverses what a lost star's scenario changes: its activity, its transparency and its
        // upward shift.
        foreach (var star in _stars)
        {
            star.Active = true;
            Placing.RectOf(star).MotionAlpha = 1;
            Placing.RectOf(star).MotionOffset = Vector2.Zero;
        }
        ShowInk(1);
    }

    public void HideTimer() => _timerView.SceneObject.Active = false;

    /// <summary>Each star stands for a third of the ink.</summary>
    public static float InkLeft(SaveThePiggyStageState state, float length)
    {
        var (three, two, most) = (state.ThreeStarsThreshold, state.TwoStarsThreshold, state.MaxLineLength);
        // Finds the band in which the length lies and how much of it is used, so each band takes a
        // third of the bar however wide it is. With limits 10, 15 and 30, a length of 22.5 is
        // halfway through the last band: used is 0.5 and thirds is 1, which leaves 1/6.
        var (used, thirds) = length <= three
            ? (length / three, 3) : length <= two ? ((length - three) / (two - three), 2) : ((length - two) / (most - two), 1);
        // The clamp keeps a line beyond the maximum at 0 instead of a negative share.
        return (thirds - float.Clamp(used, 0, 1)) / 3;
    }

    private void OnLineLengthChanged(float length) => ShowInk(InkLeft(_stageState!, length));

    /// <summary>
    /// Takes stars from the right: a drop from 3 to 1 plays index 2, then index 1. A rising count
    /// changes nothing, since only Deinitialize brings stars back.
    /// </summary>
    private void OnStarsChanged(int count)
    {
        Log.Info($"[save_the_piggy] Stars Changed. Count: {count}. {_stageState!.LineToString()}");
        // A quick stroke may cost two at once.
        while (_starsLeft > count)
            _lostStar[--_starsLeft].ExecuteSafe();
    }

    /// <summary>
    /// Keeps the pencil at the edge of the ink: a share of 1 puts it at x 354, 0.5 at 34 and 0 at
    /// -286, where 34 is a fixed offset of the icon.
    /// </summary>
    private void ShowInk(float share)
    {
        _ink.stepProgressImage!.fillAmount = share;
        Placing.RectOf(_pencil).AnchoredPosition = new Vector2((share - 0.5f) * BarWidth + 34, 26);
    }
}

/// <summary>A round clock that runs out.</summary>
public sealed class SaveThePiggyTimerView : Component
{
    private readonly Image _timerBar;
    private readonly LocalizedText _timerText;
    private readonly ScenarioBase _appearScenario;
    /// <summary>
    /// _shownSeconds is the number now in the text. It starts at -1, which no duration of zero or
    /// more produces, so the first call writes the text.
    /// </summary>
    private int _initialDuration, _shownSeconds = -1;

    public SaveThePiggyTimerView()
    {
        var ring = Group(136, 136);
        _timerBar = ring.Add(new Image { Sprite = StageArt.Ring, Mode = ImageMode.FilledRadial, FillsReversed = true });
        var clock = Group(136, 136, Icon("stageClock", 136).At(0, 0), ring, (_timerText = Label("", Number.At(58), 90)).At(0, 2));
        clock.With(this);
        _appearScenario = [Pop(clock)];
    }

    public void Initialize(int levelDuration)
    {
        _initialDuration = levelDuration;
        _timerBar.FillAmount = 1;
        ShowSeconds(levelDuration);
    }

    public void Appear() => _appearScenario.ExecuteSafe();

    /// <summary>
    /// The ring follows the exact time while the text changes once a second: 2.5 seconds left of 10
    /// fill a quarter. With a duration of zero the ring stays full, which avoids dividing by zero.
    /// </summary>
    public void UpdateTimer(float secondsLeft)
    {
        ShowSeconds(secondsLeft);
        if (_initialDuration > 0)
            _timerBar.FillAmount = secondsLeft / _initialDuration;
    }

    private void ShowSeconds(float secondsLeft)
    {
        // Rounds up, so 9.2 reads as 10 and 0 appears only when the time is really over. The text
        // is set only when the number changes, as this runs on every change of the time.
        var seconds = (int)MathF.Ceiling(secondsLeft);
        if (seconds != _shownSeconds)
            _timerText.SetNonLocalizedText($"{seconds}");
        _shownSeconds = seconds;
    }
}
