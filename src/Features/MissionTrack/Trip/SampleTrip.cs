/*
 * Plays the balloon trip popup with made-up data, so that it can be viewed in four situations.
 * Each sample method picks a mission index and whether the trip is over. The constructor sets the
 * popup before a day sky, and OnStart initializes it, shows it and hands it one list of progress
 * steps derived from those two values.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Shows the result of the last wins, with a balloon that returns.</summary>
internal sealed class SampleTrip : GameView
{
    private readonly GenericProgressPopupView _popup = new();
    private readonly int _mission;
    private readonly bool _isOver;

    private SampleTrip(int mission, bool isOver = false)
    {
        _mission = mission;
        _isOver = isOver;
        Screen(DaySky(), _popup.SceneObject).With(this);
    }

    [Sample("balloonTripBegins")]
    public static SceneObject AtTheBeginning() => new SampleTrip(0);

    [Sample("balloonTrip")]
    public static SceneObject OnTheWay() => new SampleTrip(1);

    [Sample("balloonTripArrives")]
    public static SceneObject AtTheTreasure() => new SampleTrip(4, isOver: true);

    /// <summary>
    /// Index 2 isn't the last of the five missions, so the end part gets FinishedAllMissions =
    /// false; with index 4 it is true.
    /// </summary>
    [Sample("balloonTripTimeUp")]
    public static SceneObject TimeIsUp() => new SampleTrip(2, isOver: true);

    protected override void OnStart()
    {
        var data = new GenericProgressLiveOpViewData("sample", 0);
        data.TimeLeft.Value = TimeSpan.FromHours(31);
        // Must come before ShowProgress, which uses the event id stored here. TimeLeft is set even
        // earlier, as the timer is bound to it in this call.
        _popup.Initialize(data);
        _popup.ShowAsync().Forget();
        var (track, isFirst) = (Track(), _mission == 0);
        var mission = track.Missions![_mission];
        // Mission 0 stops at point 1 of 2, so nothing is won. The others cover their whole range:
        // mission 1 runs from 2 to 5.
        var (from, to) = (mission.StartPoint, isFirst ? mission.StartPoint + 1 : mission.TargetPoint);
        _popup.ShowProgress(new(
        [
            [
                new GenericProgressIdleBarComponentData
                {
                    EventId = "sample", Config = track, UnclaimedMissions = [], IdleMissionBarComponentData = new(_mission, from),
                },
                new GenericProgressIdleLifeComponentData { Life = isFirst ? 3 : 2 },
            ],
            [new GenericProgressBarComponentData
            {
                // A finished mission is listed as unclaimed, and the next index is capped at 4,
                // the last one: mission 1 leads to 2, mission 4 stays at 4.
                Config = track,
                UnclaimedMissions = isFirst ? [] : [_mission],
                ProgressMissions = [new(_mission, from, to, _mission, isFirst ? 0 : Math.Min(_mission + 1, 4), to)],
            }],
            .. isFirst ? [] : (List<List<GenericProgressComponentData?>>)[[new GenericProgressIncreaseLifeComponentData { FromLife = 2, Life = 3 }]],
            .. _isOver
                ? (List<List<GenericProgressComponentData?>>)[
                    [new GenericProgressEndCollectAllComponentData { FinishedAllMissions = _mission == track.Missions.Count - 1 }]]
                : [],
        ])).Forget();
    }

    /// <summary>
    /// One chest around four rewards, which the treasure cloud unwraps to show them singly.
    /// </summary>
    private static GenericRewardsData Treasure => new([new GenericRewardChestData("chest", "special",
        [
            new GenericRewardData("basic", 0, 4, 150), new GenericRewardData("basic", 0, 2, 7200),
            new GenericRewardData("basic", 0, 0, 1), new GenericRewardData("basic", 4, 0, 1)])]);

    private static GenericProgressConfig Track()
    {
        // Each target is also the next mission's start: 0 to 2, 2 to 5, 5 to 8, 8 to 12, 12 to 16.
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
                    Rewards = i == targets.Length - 1 ? Treasure : SmallPrize(i),
                }),
            ],
        };

        // The amount grows by 30 per mission, from 30 to 120, and odd indexes add a second reward.
        static GenericRewardsData SmallPrize(int mission)
        {
            var coins = new GenericRewardData("basic", 0, 4, 30 * (mission + 1));
            return mission % 2 == 0 ? new([coins]) : new([coins, new GenericRewardData("basic", 4, 0, 1)]);
        }
    }
}
