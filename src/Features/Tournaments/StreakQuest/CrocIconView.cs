/*
 * Draws the quest's lobby tile, with a progress bar and a countdown for the wait between attempts.
 * Initialize binds the timer and sets the bar to the score last seen, so that
 * HandlePointsAccumulation can later move it from there to the current one. EachFrame shows the
 * countdown only during the wait, and the timer's end is passed on as a signal with the quest's
 * id.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A streak quest in the lobby: it can be joined, the player waits for the next attempt, or climbs, and each step is visible.</summary>
public sealed class CrocIconView : TournamentIconView
{
    private readonly CommonProgressBar progressBar = TileBar();
    private readonly TimerView cooldownTimer;
    private readonly LocalizedText _cooldown = TileNote();

    [Template("QuestIcon")]
    public CrocIconView() : base("QuestIcon", "Beanstalk", "stalk")
    {
        Tile.Add(progressBar.SceneObject);
        AddNote(_cooldown);
        cooldownTimer = SceneObject.Add(new SceneObject("cooldown")).Add(new TimerView(_cooldown, TimeFormatterKind.LegacyDurationFormatter));
        // From below, so that the hand doesn't cover the picture.
        var fingertip = Group(0, 0).At(14, -94);
        SceneObject.Add(fingertip);
        SceneObject.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep1, SceneObject.Get<Button>())
        {
            ExtraAnchorTransform = fingertip,
            WithExtraAnchor = true,
        });
    }

    protected override string Call => "";

    /// <summary>While the player has to wait, the time until the end of the whole quest doesn't matter.</summary>
    protected override bool ShowsTime => !IsInCooldown && base.ShowsTime;

    /// <summary>
    /// Without Data this compares null with zero, which gives false, so a tile without data doesn't
    /// count as waiting.
    /// </summary>
    private bool IsInCooldown => Data?.ViewData.CooldownTimeLeft.Value > TimeSpan.Zero;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if (Data is not { } shown)
            return;
        // Removing the handler first keeps it subscribed just once, however often Initialize runs.
        // Otherwise one expiry would send several signals.
        cooldownTimer.OnTimerFinished -= OnCooldownExpired;
        cooldownTimer.OnTimerFinished += OnCooldownExpired;
        cooldownTimer.BindTimer(shown.ViewData.CooldownTimeLeft);
        Play((int)shown.TournamentLiveOpModel.LastSeenScore, (int)shown.TournamentLiveOpModel.LastSeenScore, seconds: 0);
    }

    public override void EachFrame()
    {
        _cooldown.SceneObject.Active = IsInCooldown;
        base.EachFrame();
    }

    /// <summary>It has no rank.</summary>
    public override void HandleBadgeRankIndicator() { }

    public override void HandleTournamentStatusBadgeIndicator() => ShowHideToggleIconLoader(false);

    /// <summary>
    /// The returned task is complete while the bar still moves, so callers don't wait for the
    /// animation.
    /// </summary>
    public override Task HandlePointsAccumulation(long totalAccumulatedPoints)
    {
        if (Data is not { CurrentUserStateData: { } user } shown)
            return Task.CompletedTask;
        var seen = shown.TournamentLiveOpModel.LastSeenScore;
        // Losers and players in PreEnroll see the bar go to 0, whatever their score.
        var now = user.IsLoser || user.Status == LeaderboardUserStatus.PreEnroll ? 0 : user.Score;
        Play((int)seen, (int)now, seconds: 2);
        shown.TournamentLiveOpModel.UpdateLastSeenScore(user.IsLoser ? 0 : user.Score);
        return Task.CompletedTask;
    }

    protected override void OnDestroy()
    {
        cooldownTimer.OnTimerFinished -= OnCooldownExpired;
        cooldownTimer.UnBindTimer();
    }

    /// <summary>
    /// The bar's maximum is the goal, but at least the score seen and at least 1: seen 9 with goal
    /// 7 gives 9, and 0 with 0 gives 1. Data must not be null here, so both callers check it first.
    /// </summary>
    private void Play(int seen, int now, float seconds) =>
        progressBar.PlayAnimation(seen, now, (int)Math.Max(Math.Max(seen, Data!.TargetGoal), 1), seconds).Forget();

    private void OnCooldownExpired() => SignalBus.Get<TournamentCooldownExpiredSignal>().Invoke(Data?.Id ?? "");
}
