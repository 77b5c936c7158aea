using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The way to the pass: how full the next mission is, and how many rewards wait.</summary>
public sealed class NelvoPassIconView : EventIcon
{
    private const float AnimationDuration = 0.99f;

    private readonly LocalizedText _gain, _rewards;
    private readonly ProgressBarComponent _progress;
    private readonly ScenarioBase _gainScenario, _rewardScenario;

    [Template("NelvoPassIcon")]
    public NelvoPassIconView() : base("crown", "Pass")
    {
        _gain = Label("", Words, 130, align: -1);
        var gain = Group(230, 80, Icon("star", 80).Left(0), _gain.Left(84)).At(0, 116).Off();
        _rewards = Badge("", 60);
        SceneObject.Add(PlainBar(140, 28, out _progress, Green).At(0, -44));
        SceneObject.Add(_rewards.Whole.At(66, 66).Off());
        SceneObject.Add(gain);
        _progress.OverrideDuration(AnimationDuration, AnimationDuration);
        _gainScenario = [Pop(gain), Wait(0.4f), Meanwhile(Fade(gain, 0)), Move(gain, y: -90), Call(() => gain.Active = false)];
        _rewardScenario = [Sound(SoundFxType.NewNelvoPassMissionCompleted), Pop(_rewards)];
    }

    [Sample("passIcon")]
    public static SceneObject Sample()
    {
        var icon = new NelvoPassIconView();
        icon.ShowAtOnce(new(new(3, 200, 120), new(3, 200, 120), 0, 2, false));
        return icon.SceneObject;
    }

    public override bool IsPrizeWaiting => _rewards.Whole.Active;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if ((data as EventIconData)?.Details is not NelvoPassIconViewData news)
            return;
        ShowRewards(news.UnclaimedRewards);
        // What was won since then arrives in its turn.
        _progress.SetProgress(news.PreviousMission.Progress, 0, news.PreviousMission.Goal);
    }

    public void ShowRewards(int count)
    {
        _rewards.SetNonLocalizedText($"{count}");
        _rewards.Whole.Active = count > 0;
    }

    public void ShowAtOnce(NelvoPassIconViewData news)
    {
        ShowRewards(news.UnclaimedRewards);
        _progress.SetProgress(news.CurrentMission.Progress, 0, news.CurrentMission.Goal);
    }

    /// <summary>The points arrive, the bar fills, and for a full one a reward waits.</summary>
    public async Task ShowLobbyAnimation(NelvoPassIconViewData news)
    {
        _gain.SetNonLocalizedText($"+{news.AccumulationPoints}");
        await _gainScenario.ExecuteCommandsSafe();
        var (before, now) = (news.PreviousMission, news.CurrentMission);
        var isSame = before.Index == now.Index;
        await _progress.ShowProgressAsync(before.Progress, isSame ? now.Progress : before.Goal, 0, before.Goal);
        if (!isSame)
            await _progress.ShowProgressAsync(0, now.Progress, 0, now.Goal);
        ShowRewards(news.UnclaimedRewards);
        if (news is { HasNewRewards: true, UnclaimedRewards: > 0 })
            await _rewardScenario.ExecuteCommandsSafe();
    }
}
