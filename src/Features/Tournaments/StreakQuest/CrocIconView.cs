using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A streak quest in the lobby: it can be joined, the player waits for the next attempt, or climbs, and each step is visible.</summary>
public sealed class CrocIconView : TournamentIconView
{
    private readonly CommonProgressBar progressBar = ProgressBar(150, 44);
    private readonly TimerView cooldownTimer;
    private readonly LocalizedText _cooldown = TileNote();

    [Template("QuestIcon")]
    public CrocIconView() : base("QuestIcon", "Beanstalk", EventLooks.Beanstalk, "stalk")
    {
        SceneObject.Add(progressBar.At(0, -10).Off());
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

    protected override string ToDo =>
        Data is { CurrentUserStateData.Status: LeaderboardUserStatus.PreEnroll } && !IsInCooldown ? Join : "";

    protected override (string Picture, string Amount)? Standing =>
        Data is { CurrentUserStateData: { Status: not LeaderboardUserStatus.PreEnroll } user, TargetGoal: > 0 and var leaves }
            ? ("beanLeaf", $"{user.Score}/{leaves}") : null;

    /// <summary>While the player has to wait, the time until the end of the whole quest doesn't matter.</summary>
    protected override SceneObject? OwnNote => IsInCooldown ? _cooldown.SceneObject : null;

    private bool IsInCooldown => Data?.ViewData.CooldownTimeLeft.Value > TimeSpan.Zero;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if (Data is not { } shown)
            return;
        cooldownTimer.OnTimerFinished -= OnCooldownExpired;
        cooldownTimer.OnTimerFinished += OnCooldownExpired;
        cooldownTimer.BindTimer(shown.ViewData.CooldownTimeLeft);
    }

    public override void HandleTournamentStatusBadgeIndicator() => ShowHideToggleIconLoader(false);

    public override Task HandlePointsAccumulation(long totalAccumulatedPoints)
    {
        if (Data is not { CurrentUserStateData: { } user } shown)
            return Task.CompletedTask;
        var seen = shown.TournamentLiveOpModel.LastSeenScore;
        var now = user.IsLoser || user.Status == LeaderboardUserStatus.PreEnroll ? 0 : user.Score;
        if (now != seen)
            ShowWhile(progressBar, () => progressBar.PlayAnimation((int)seen, (int)now, (int)Math.Max(Math.Max(seen, shown.TargetGoal), 1), 2))
                .Forget();
        shown.TournamentLiveOpModel.UpdateLastSeenScore(user.IsLoser ? 0 : user.Score);
        return Task.CompletedTask;
    }

    protected override void OnDestroy()
    {
        cooldownTimer.OnTimerFinished -= OnCooldownExpired;
        cooldownTimer.UnBindTimer();
    }

    private void OnCooldownExpired() => SignalBus.Get<TournamentCooldownExpiredSignal>().Invoke(Data?.Id ?? "");
}
