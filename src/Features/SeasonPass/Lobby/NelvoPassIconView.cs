/*
 * Draws the lobby tile of a pass: a progress bar, a gain label and the number of rewards that
 * wait. Initialize puts the bar where the player last saw it, so that ShowLobbyAnimation can run
 * on from there after a level. ShowAtOnce skips the run and sets the present mission directly. The
 * controller chooses between the two and hands both the same view data.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The lobby's icon that opens the pass. The progress from a level fills the next mission here.</summary>
public sealed class NelvoPassIconView : EventIcon
{
    private const float AnimationDuration = 0.99f;

    private readonly IconGain _gain;
    private readonly ProgressBarComponent _progress;
    private readonly ScenarioBase _rewardScenario = [Sound(SoundFxType.NewNelvoPassMissionCompleted)];
    private int _unclaimedRewards;

    [Template("NelvoPassIcon")]
    public NelvoPassIconView() : base("treasureShell", "Season Pass")
    {
        _gain = AddGain("shell");
        Tile.Add(TileBar(out _progress));
        _progress.OverrideDuration(AnimationDuration, AnimationDuration);
    }

    [Sample("passIcon")]
    public static SceneObject Sample()
    {
        var icon = new NelvoPassIconView();
        icon.ShowAtOnce(new(new(3, 200, 120), new(3, 200, 120), 0, 2, HasNewRewards: false));
        return icon.SceneObject;
    }

    protected override int UnclaimedRewards => _unclaimedRewards;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // Icon data without pass details leaves the bar and the count as the constructor made
        // them.
        if ((data as EventIconData)?.Details is not NelvoPassIconViewData news)
            return;
        ShowRewards(news.UnclaimedRewards);
        // Progress made since then is added by the animation.
        _progress.SetProgress(news.PreviousMission.Progress, 0, news.PreviousMission.Goal);
    }

    public void ShowRewards(int count) => _unclaimedRewards = count;

    public void ShowAtOnce(NelvoPassIconViewData news)
    {
        ShowRewards(news.UnclaimedRewards);
        _progress.SetProgress(news.CurrentMission.Progress, 0, news.CurrentMission.Goal);
    }

    /// <summary>The points arrive, the bar fills, and for a full one a reward waits. It stays full until the player has looked.</summary>
    public async Task ShowLobbyAnimation(NelvoPassIconViewData news)
    {
        _gain.Amount.SetNonLocalizedText($"+{news.AccumulationPoints}");
        await _gain.Show();
        var (before, now) = (news.PreviousMission, news.CurrentMission);
        // The bar covers one mission only. Within a mission it runs to the new progress; across
        // missions it stops at the old goal. From 120 of 200 in mission 3 to 30 points in mission
        // 4, the label says +110 and the bar goes from 120 to 200.
        await _progress.ShowProgressAsync(before.Progress, before.Index == now.Index ? now.Progress : before.Goal, 0, before.Goal);
        ShowRewards(news.UnclaimedRewards);
        // A vault reached alone is silent, and so is a reward that no longer waits.
        if (news is { HasNewRewards: true, UnclaimedRewards: > 0 })
            _rewardScenario.ExecuteSafe();
    }
}
