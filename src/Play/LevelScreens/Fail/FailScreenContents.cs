/*
 * Holds the single losses through which FailScreenContentFlow leads the player. The flow asks
 * ShouldDisplay in the order of its list, calls Activate on the first content that applies, and
 * asks the following ones only after another tap. Services come in through Construct, which has to
 * run before that; where a service is optional, its absence means that the content is skipped.
 * Numbers and pictures are refreshed in Activate, just before the content appears, because the
 * same objects serve again at the next opening.
 */
using Core.NewInitializationFlow;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Modules.SuperBooster;
using Nelvora.Core.Ticking;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>
/// Doesn't override ShouldDisplay, so it applies in any case. As it closes both the usual and the
/// daily list, there is something to show even when nothing else is at stake.
/// </summary>
public sealed class LifeFailScreenContent : FailScreenContent
{
    private readonly SceneObject _usual, _afterBomb;

    /// <param name="isOver">The level is lost already: only playing on saves it.</param>
    /// <param name="lost">Its picture.</param>
    /// <param name="text">Says what will be lost.</param>
    public LifeFailScreenContent(bool isOver, string lost = "heart", string text = "You will lose a life!")
        : this(isOver ? Setback.LostToTime(lost) : Setback.Lost(lost), Setback.LostToBomb(lost), text) { }

    /// <summary>
    /// Both pictures are laid on the same place, and the intro is empty, unlike that of the
    /// contents with a bear.
    /// </summary>
    private LifeFailScreenContent(SceneObject usual, SceneObject afterBomb, string text)
        : base(Group(0, Setback.Height, usual, afterBomb).Top(0), [], text) =>
        (_usual, _afterBomb) = (usual, afterBomb);

    public override void Activate()
    {
        // Exactly one of the two pictures is left on. With a heart and a level that is over, that
        // is LostToBomb after an explosion and LostToTime otherwise; a missing LevelManager counts
        // as no explosion.
        _afterBomb.Active = LevelManager.Instance?.BombWentOff == true;
        _usual.Active = !_afterBomb.Active;
        base.Activate();
    }
}

/// <summary>A bomb can be undone.</summary>
public sealed class BombFlowFailScreenContent() : FailScreenContent(Picture("bomb"), "Shake the bomb off and play on!")
{
    /// <summary>
    /// The comparison with true turns a missing LevelManager into false.
    /// </summary>
    public override bool ShouldDisplay() => LevelManager.Instance?.BombWentOff == true;
}

/// <summary>Losing a level also costs the super booster.</summary>
public sealed class SuperBoosterFailScreenContent() : FailScreenContent(Picture("wingedShoe"), "You will lose your super booster!")
{
    private SuperboosterService _booster = null!;

    [Inject]
    public void Construct(SuperboosterService booster) => _booster = booster;

    public override bool ShouldDisplay() => _booster.Handler.IsActiveState();
}

/// <summary>The streak that brings a chest. The one that fills the next board comes before it.</summary>
public abstract class StreakFailScreenContent : FailScreenContent
{
    private readonly LocalizedText _count;
    private readonly TimerView _timer = Timer(260, TimeFormatterKind.LegacyDurationFormatter, saysEnd: true);
    private IWinStreakService? _winStreak;
    private ILevelWinStreakService? _levelWinStreak;

    protected StreakFailScreenContent(string text) : this(text, Label("", PlayWords.On(Orange), 260)) { }

    /// <summary>
    /// The label comes in as a parameter because the base constructor already needs it for the
    /// picture, before a field could be set. So the label on display and the one in _count are the
    /// same.
    /// </summary>
    private StreakFailScreenContent(string text, LocalizedText count) : base(Group(350, 350, Flame(350).At(0, 0), count.At(0, -50)), text)
    {
        _count = count;
        SceneObject.Add(_timer.At(0, -PictureHeight / 2));
    }

    [Inject]
    public void Construct(IWinStreakService? winStreak = null, ILevelWinStreakService? levelWinStreak = null) =>
        (_winStreak, _levelWinStreak) = (winStreak, levelWinStreak);

    /// <summary>
    /// The level win streak goes first: while it has rewards to lose, this stays silent. Without
    /// that service the check passes. The three heirs exclude each other through Concerns, so at
    /// most one of them applies to a streak.
    /// </summary>
    public sealed override bool ShouldDisplay() =>
        _winStreak is { IsActive: true } streak
        && _levelWinStreak?.HasRewardsToLoose() != true
        && Concerns(LiveOpsFeatureFlagConfigData.Instance.model.winStreakKind, streak);

    public override void Activate()
    {
        _count.SetNonLocalizedText($"{_winStreak?.GetCurrentWinStreakCount()}");
        base.Activate();
        // Has to follow the base call, since the time is written only to a timer that is active in
        // the hierarchy. Without it, the timer would show old text until the next second's update.
        ShowTimeLeft();
    }

    /// <summary>
    /// Added and removed in pairs, so a content that is switched off doesn't tick, and the event
    /// doesn't hold on to it.
    /// </summary>
    protected override void OnEnable() => UpdateRunner.SecondsUpdate += ShowTimeLeft;
    protected override void OnDisable() => UpdateRunner.SecondsUpdate -= ShowTimeLeft;

    protected abstract bool Concerns(WinStreakKind kind, IWinStreakService streak);

    private void ShowTimeLeft()
    {
        // Needs a value of its own, as the call below doesn't happen without a service. The timer
        // is hidden then, and also when the service has no remaining time to give.
        var seconds = 0;
        _timer.SceneObject.Active = _winStreak?.TryGetRemainingDurationAsSeconds(out seconds) == true;
        if (_timer.SceneObject.ActiveInHierarchy)
            _timer.UpdateTimerText(seconds);
    }
}

/// <summary>
/// With the Default kind, a count of 3 shows this message, or the one about the missed chest if the
/// reward is one win away. A count of 0 without a near reward shows neither.
/// </summary>
public sealed class WinStreakFailScreenContent() : StreakFailScreenContent("You will lose your win streak!")
{
    protected override bool Concerns(WinStreakKind kind, IWinStreakService streak) =>
        kind == WinStreakKind.Default && !streak.IsAboutToGetReward && streak.GetCurrentWinStreakCount() > 0;
}

public sealed class WinStreakMissedOpportunityFailScreenContent() : StreakFailScreenContent("One more win and the chest is yours!")
{
    protected override bool Concerns(WinStreakKind kind, IWinStreakService streak) => kind == WinStreakKind.Default && streak.IsAboutToGetReward;
}

/// <summary>Streaks that the calendar starts.</summary>
public sealed class CoreWinStreakFailScreenContent() : StreakFailScreenContent("You will lose your win streak!")
{
    /// <summary>
    /// One message covers both cases here, so a near reward is enough even at a count of 0.
    /// </summary>
    protected override bool Concerns(WinStreakKind kind, IWinStreakService streak) =>
        kind == WinStreakKind.Calendric && (streak.IsAboutToGetReward || streak.GetCurrentWinStreakCount() > 0);
}

/// <summary>The streak that brings help into the next level.</summary>
public sealed class LevelWinStreakFailScreenContent : FailScreenContent
{
    private readonly LocalizedText _step;
    private ILevelWinStreakService? _streak;

    public LevelWinStreakFailScreenContent() : this(Label("", PlayWords.On(Orange), 260)) { }

    private LevelWinStreakFailScreenContent(LocalizedText step)
        : base(Group(350, 350, Icon("gift", 350).At(0, 0), step.At(0, -50)), "You will lose what you have collected!") =>
        _step = step;

    [Inject]
    public void Construct(ILevelWinStreakService? streak = null) => _streak = streak;

    /// <summary>
    /// The same question silences the contents derived from StreakFailScreenContent, so a change
    /// here has to be made there too.
    /// </summary>
    public override bool ShouldDisplay() => _streak?.HasRewardsToLoose() == true;

    public override void Activate()
    {
        _step.SetNonLocalizedText($"{_streak?.InitialProgress}");
        base.Activate();
    }
}

/// <summary>Gives way to an event that has something to lose.</summary>
public sealed class GoldenTileFailScreenContent : FailScreenContent
{
    private readonly LocalizedText goldenCountText;
    /// <summary>
    /// The same objects that stand later in the usual list, not copies.
    /// </summary>
    private readonly FailScreenContent genericProgressFailScreen, tournamentFailScreen;
    private IGoldenTileService? _goldenTiles;

    public GoldenTileFailScreenContent(FailScreenContent genericProgressFailScreen, FailScreenContent tournamentFailScreen)
        : this(Label("", PlayWords.On(Orange), 260), genericProgressFailScreen, tournamentFailScreen) { }

    private GoldenTileFailScreenContent(LocalizedText count, FailScreenContent genericProgressFailScreen, FailScreenContent tournamentFailScreen)
        : base(Group(350, 350, Icon("token", 350).At(0, 0), count.At(0, -130)), "You will lose what you have collected!") =>
        (goldenCountText, this.genericProgressFailScreen, this.tournamentFailScreen) = (count, genericProgressFailScreen, tournamentFailScreen);

    [Inject]
    public void Construct(IGoldenTileService? goldenTiles = null) => _goldenTiles = goldenTiles;

    /// <summary>
    /// Without a LevelManager this is 0, which keeps the content from being shown.
    /// </summary>
    private static int Collected => LevelManager.Instance?.LevelController.GetCollectedGoldenTileCount() ?? 0;

    /// <summary>
    /// Asking the two events also makes them choose, but they are asked again at their own turn,
    /// and the tournament may then pick another one. If the missions apply, the tournament isn't
    /// asked here at all. With both silent and the service active, a single collected tile is
    /// enough.
    /// </summary>
    public override bool ShouldDisplay() =>
        !genericProgressFailScreen.ShouldDisplay() && !tournamentFailScreen.ShouldDisplay() && Collected >= 1 && _goldenTiles?.IsActive() == true;

    public override void Activate()
    {
        goldenCountText.SetNonLocalizedText($"{Collected}");
        base.Activate();
    }
}
