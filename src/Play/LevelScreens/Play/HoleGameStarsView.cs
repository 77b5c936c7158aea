/*
 * Shows the remaining time as a bar with three stars, of which the second and third can go out. A
 * level start subscribes to the level's time and star count, places the stars by the limits from
 * the controller, and then applies the current values once. From then on, changes in time move the
 * bar, and changes in the count grey or restore stars. Winning, unloading, destruction or another
 * start ends the subscriptions.
 */
using Core.Signal;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The time that is left, and the stars that it is still worth: each stands where the bar's end puts it out.</summary>
public sealed class HoleGameStarsView : GameView
{
    private const float Length = 640, Rim = 4, Height = 48, StarSize = 54, OutlinedSize = 66;

    private static readonly Vector2 BesideClock = new(152, 66);

    /// <summary>
    /// Only timerBar is a visible bar. The other two have no picture and use their progress to
    /// place a star along it.
    /// </summary>
    private readonly ProgressBarComponent timerBar, split1Bar, split2Bar;
    /// <summary>
    /// Index 0 belongs to the second star and index 1 to the third, because the first is never
    /// lost.
    /// </summary>
    private readonly ScenarioBase[] _losses;
    private readonly Image[] _starPictures;
    private readonly SceneObject[] _places;
    private HoleGameLevelState? _levelState;
    private int _shownStars;
    private IHoleGameStarsController _stars = null!;

    public HoleGameStarsView()
    {
        SceneObject bar;
        _starPictures = [Icon("star", StarSize), Icon("star", StarSize), Icon("star", StarSize)];
        // Each star lies in a group with its outline, so the group can be moved along the bar
        // while the star inside wiggles and pulses.
        _places = [.. _starPictures.Select(static star => Group(StarSize, StarSize, Outline().At(0, 0), star.At(0, 0)))];
        Group(Length + 2 * Rim, Height,
            bar = PlainBar(Length + 2 * Rim, Height, out timerBar, Orange).At(0, 0),
            _places[0], _places[1], _places[2])
            .With(this);
        split1Bar = Sliding(_places[1]);
        split2Bar = Sliding(_places[2]);
        _losses = [Loss(_starPictures[1]), Loss(_starPictures[2])];

        ScenarioBase Loss(Image star) => [Haptic(), Meanwhile(Wiggle(bar, 3, 0.4f)), Meanwhile(Pulse(star, 1.8f, 0.45f)), Wiggle(star, 24, 0.45f)];
    }

    [Inject]
    public void Construct(IHoleGameStarsController stars) => _stars = stars;

    public void OnLevelStarted(HoleGameLevelState levelState)
    {
        // A start without an unload before it would otherwise leave the handlers on the old level.
        OnLevelUnload();
        _levelState = levelState;
        // With zero here, the first update can't look like a loss, so a level opens without the
        // sound and the shaking.
        _shownStars = 0;
        levelState.SmallestRemainingTime.OnValueChanged += UpdateBarTimer;
        levelState.Stars.OnValueChanged += UpdateStarsAmount;
        // The stars take their places before the first values arrive.
        InitializeStarsPercentages();
        UpdateBarTimer(levelState.SmallestRemainingTime.Value);
        UpdateStarsAmount(levelState.Stars.Value);
    }

    public void OnLevelUnload()
    {
        _levelState?.SmallestRemainingTime.OnValueChanged -= UpdateBarTimer;
        _levelState?.Stars.OnValueChanged -= UpdateStarsAmount;
        // Cleared only after both handlers are detached. UpdateBarTimer reads this field and
        // relies on it being set while subscribed.
        _levelState = null;
    }

    protected override void OnWake()
    {
        Listen<HoleGameLevelStartedSignal>(OnLevelStarted);
        Listen<HoleGameLevelUnloadSignal>(OnLevelUnload);
        // The clock is cleared while the won level can still be seen.
        Listen<TriggerLevelWinSignal>(OnLevelUnload);
    }

    protected override void OnDestroy()
    {
        OnLevelUnload();
    }

    private void UpdateBarTimer(float remaining) => timerBar.SetProgress(remaining, 0, _levelState!.LevelDuration);

    private void UpdateStarsAmount(int stars)
    {
        // Starts at 1, so the first star is never grey. With two stars left, index 1 stays golden
        // and index 2 turns grey.
        for (var i = 1; i < _starPictures.Length; i++)
            _starPictures[i].IsGrey = i >= stars;
        // More time can also bring a star back. Some levels don't show the stars.
        if (stars < _shownStars && SceneObject.ActiveInHierarchy)
        {
            SoundManager.Instance?.PlaySoundFx(SoundFxType.PiggyCoinEnterFailed, 0, isLooping: false);
            // The remaining count selects the star just lost: 2 gives index 1, the third star, and
            // 1 gives index 0, the second. Zero is raised to 1 to stay inside the array.
            _losses[Math.Max(stars, 1) - 1].ExecuteSafe();
        }
        _shownStars = stars;
    }

    /// <summary>A bonus level takes none away: there they stand beside the clock, since the bar would seem to drain them.</summary>
    private void InitializeStarsPercentages()
    {
        if (_stars is not { } limits)
            return;
        // The first can't be lost. It stands inside the bar.
        _places[0].At((StarSize - Length) / 2, 0);
        // The limits are fractions of the bar. At 0.25 a star stands at -160, a quarter of the way
        // from -320 to 320. Setting them at each start also brings the stars back from beside the
        // clock.
        split1Bar.SetProgress(limits.OneStarsLimitPercentage, 0, 1);
        split2Bar.SetProgress(limits.TwoStarsLimitPercentage, 0, 1);
        // A negative limit marks a level that takes no stars away.
        if (limits.OneStarsLimitPercentage >= 0)
            return;
        // Overrides the places set above. The stars are 59.4 apart, which gives x values of 152,
        // 211.4 and 270.8 at the same height.
        foreach (var (index, star) in _places.Index())
            star.At(BesideClock.X + index * StarSize * 1.1f, BesideClock.Y);
    }

    /// <summary>Without it, a golden star on the golden bar could hardly be seen.</summary>
    private static Image Outline()
    {
        var outline = Icon("star", OutlinedSize);
        outline.Tint = Dark.Depth;
        return outline;
    }

    /// <summary>
    /// Makes a progress bar whose value is written to the star's position instead of a fill: 0 is
    /// the left end of the bar and 1 the right end.
    /// </summary>
    private static GenericFloatProgressBar Sliding(SceneObject star)
    {
        var bar = new GenericFloatProgressBar();
        bar.progressTweener._genericFloatAccessor = star.Add(new TransformPositionAccessor
        {
            transformPosition = (RectTransform)star.Transform,
            startPosition = new Vector3(-Length / 2, 0, 0),
            endPosition = new Vector3(Length / 2, 0, 0),
        });
        return star.Add(bar);
    }
}
