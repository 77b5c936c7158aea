using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A streak quest in the lobby: it waits for the player, he waits for it, or he climbs.</summary>
public sealed class CrocIconView : TournamentIconView
{
    private readonly CommonProgressBar progressBar = ProgressBar(150, 44);
    private readonly TimerView cooldownTimer;
    private readonly ScenarioBase cooldownScenario, beforeEnrollScenario, afterEnrollScenario;

    [Template("QuestIcon")]
    public CrocIconView() : base("QuestIcon", "Climb", ["stalk"], hasStart: true)
    {
        var words = TileNote("");
        SceneObject waiting = NotePlate(words), join = NotePlate(TileNote("Join")), climbing = progressBar.SceneObject;
        Notes!.Off();
        SceneObject.Add(BelowName(Group(160, 50, waiting, join, climbing.At(0, 0))));
        cooldownTimer = SceneObject.Add(new SceneObject("cooldown")).Add(new TimerView(words, TimeFormatterKind.LegacyDurationFormatter));
        SceneObject.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep1, SceneObject.Get<Button>()));
        (cooldownScenario, beforeEnrollScenario, afterEnrollScenario) = ([Only(waiting)], [Only(join)], [Only(climbing)]);
    }

    private TournamentBadgeViewData? Shown => Data;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if (Shown is not { } shown)
            return;
        cooldownTimer.OnTimerFinished -= OnCooldownExpired;
        cooldownTimer.OnTimerFinished += OnCooldownExpired;
        cooldownTimer.BindTimer(shown.ViewData.CooldownTimeLeft);
        var seen = (int)shown.TournamentLiveOpModel.LastSeenScore;
        progressBar.PlayAnimation(seen, seen, (int)Math.Max(shown.TargetGoal, 1), 0).Forget();
    }

    public override void HandleBadgeRankIndicator() =>
        (Shown?.ViewData.CooldownTimeLeft.Value > TimeSpan.Zero ? cooldownScenario
            : Shown?.CurrentUserStateData?.Status == LeaderboardUserStatus.PreEnroll ? beforeEnrollScenario : afterEnrollScenario).ExecuteSafe();

    public override void HandleTournamentStatusBadgeIndicator() => ShowHideToggleIconLoader(false);

    public override Task HandlePointsAccumulation(long totalAccumulatedPoints)
    {
        if (Shown is not { CurrentUserStateData: { } user } shown)
            return Task.CompletedTask;
        var seen = shown.TournamentLiveOpModel.LastSeenScore;
        var now = user.IsLoser || user.Status == LeaderboardUserStatus.PreEnroll ? 0 : user.Score;
        progressBar.PlayAnimation((int)seen, (int)now, (int)Math.Max(Math.Max(seen, shown.TargetGoal), 1), 2).Forget();
        shown.TournamentLiveOpModel.UpdateLastSeenScore(user.IsLoser ? 0 : user.Score);
        return Task.CompletedTask;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        cooldownTimer.OnTimerFinished -= OnCooldownExpired;
        cooldownTimer.UnBindTimer();
    }

    private void OnCooldownExpired()
    {
        beforeEnrollScenario.ExecuteSafe();
        SignalBus.Get<TournamentCooldownExpiredSignal>().Invoke(Shown?.Id ?? "");
    }
}
