using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Two levels were won: the duck reaches a cloud, and gets its third balloon back.</summary>
internal sealed class SampleTrip : GameView
{
    private readonly GenericProgressPopupView _popup = new();

    private SampleTrip() => Screen(DaySky(), _popup.SceneObject).With(this);

    [Sample("balloonTrip")]
    public static SceneObject OnTheWay() => new SampleTrip();

    protected override void OnStart()
    {
        var data = new GenericProgressLiveOpViewData("sample", 0);
        data.TimeLeft.Value = TimeSpan.FromHours(31);
        _popup.Initialize(data);
        _popup.ShowAsync().Forget();
        _popup.ShowProgress(new(
        [
            [new GenericProgressIdleBarComponentData { EventId = "sample", Config = Track(), UnclaimedMissions = [], IdleMissionBarComponentData = new(1, 3) }, new GenericProgressIdleLifeComponentData { Life = 2 }],
            [new GenericProgressBarComponentData { Config = Track(), UnclaimedMissions = [1], ProgressMissions = [new(1, 3, 5, 1, 2, 5)] }],
            [new GenericProgressIncreaseLifeComponentData { FromLife = 2, Life = 3 }],
        ])).Forget();
    }

    private static GenericProgressConfig Track()
    {
        int[] targets = [2, 5, 8, 12, 16];
        return new()
        {
            Missions =
            [
                .. targets.Select((target, i) => new GenericProgressMission
                {
                    MissionIndex = i,
                    StartPoint = i == 0 ? 0 : targets[i - 1],
                    TargetPoint = target,
                    IsCheckpoint = true,
                    Rewards = new([new GenericRewardData("basic", 0, 4, 30 * (i + 1)), .. i % 2 == 0 ? [] : (IGenericRewardData[])[new GenericRewardData("basic", 4, 0, 1)]]),
                }),
            ],
        };
    }
}
