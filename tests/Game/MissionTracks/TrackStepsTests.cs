/*
 * Checks how a change of points and lives becomes a list of animation steps, and how some of these
 * are played and laid out. Most tests create a controller, send it states through the signal bus
 * with Receive, and turn its view data into a short text with Read. In that text, commas separate
 * the steps and spaces separate the parts of one step. The controller has to exist before the
 * first Receive, since it learns of states by signal, and it is deinitialized when the test is
 * done with it.
 */
using Common.ScenarioEditor;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Scenarios;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.MissionTracks;

/// <summary>Four missions of 50 points; the first and the third are checkpoints.</summary>
public sealed class TrackStepsTests : IDisposable
{
    private readonly GameHost _host = new();
    /// <summary>
    /// The controllers that the factory creates ask this object for unclaimed missions, so a test
    /// sets them before it asks for view data.
    /// </summary>
    private readonly Waiting _rewards = new();

    /// <summary>
    /// Mission i runs from 50 * i to 50 * (i + 1), so 130 points lie in mission 2, which begins at
    /// 100. The property builds a new track on each read.
    /// </summary>
    private static GenericProgressConfig Track => new()
    {
        Missions = [.. Enumerable.Range(0, 4).Select(static i =>
            new GenericProgressMission { MissionIndex = i, StartPoint = 50 * i, TargetPoint = 50 * (i + 1), IsCheckpoint = i % 2 == 0 })],
        Extension = new JObject { ["maxLife"] = 3 },
    };

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// A climb from 40 to 130 is told as +90 and one bar part for each mission it touches. A fall
    /// from 170 runs back to 100, the start of checkpoint mission 2, and goes no lower even when
    /// the new amount is 0. In the last case the lives are 3 before and after, yet the fall to the
    /// checkpoint still shows them running out.
    /// </summary>
    [Theory]
    [InlineData("", 40, 130, "idle, +90, 0:40>50 1:50>100 2:100>130")]
    [InlineData("", 170, 100, "idle, 3:170>150 2:150>100, 2:0>100")]
    [InlineData("", 170, 0, "idle, 3:170>150 2:150>100")]
    [InlineData("LifeBasedPopupV2", 40, 80, "idle 3, +40, 0:40>50 1:50>80")]
    [InlineData("LifeBasedPopup", 40, 20, "idle 3")]
    [InlineData("LifeBased", 120, 100, "idle 3, lives 3>0, 2:120>100, lives 3>>3, 2:100>100")]
    public void TheWayFromWhatWasShownToWhatIsNow(string kind, int from, int to, string expected) =>
        Assert.Equal(expected, Show(kind, (from, 3), (to, 3)));

    /// <summary>A player who has climbed again since then has still lost the lives.</summary>
    [Fact]
    public void AFallOnTheWayIsShownToo() =>
        Assert.Equal("idle 1, lives 1>0, 2:120>100, lives 0>>3, 2:100>110, lives 3>2", Show("LifeBasedPopupV2", (120, 1), (100, 3), (110, 2)));

    [Fact]
    public void RewardsThatWaitAreCountedAtTheEnd()
    {
        _rewards.Missions = [0, 1];
        // The climb is shown first. The count of the two waiting missions and the collecting come
        // after it, each as a step of its own.
        Assert.Equal("idle, +90, 0:40>50 1:50>100 2:100>130, 2 wait, collect", Show("", isEnded: true, (40, 3), (130, 3)));
    }

    [Fact]
    public void TheNextAnimationBeginsWhereTheLastOneEnded()
    {
        var controller = Controller("");
        Receive(40, 3);
        Receive(60, 3);
        // Asking for view data doesn't count as showing it, so the start stays at 40 until the
        // signal says otherwise.
        Assert.Equal("idle, +20, 0:40>50 1:50>60", Read(controller.GetViewData(false, false, false)));
        Receive(70, 3);
        // This reports the icon, but the controller was created for the popup. Its start therefore
        // stays at 40, and 70 points are told as +30.
        SignalBus.Get<GenericProgressShownSignal>().Invoke("a", "icon");
        Assert.Equal("idle, +30, 0:40>50 1:50>70", Read(controller.GetViewData(false, false, false)));
        // Now the place is the controller's own, so 70 becomes the new start and no movement is
        // left to show.
        SignalBus.Get<GenericProgressShownSignal>().Invoke("a", "popup");
        Assert.Equal("idle", Read(controller.GetViewData(false, false, false)));
        controller.Deinitialize();
    }

    /// <summary>A state without lives counts as zero. Losing a life must not break the animation then.</summary>
    [Fact]
    public async Task ALifeLostOfNoneIsShownAsTheFirst()
    {
        var played = new List<string>();
        // The lives before the loss choose the list, and the lives after it choose the scenario:
        // from 2 to 1 plays "of two: 1". With 0 lives before, there is no list of that count, and
        // the first one is expected instead of an index below zero.
        var lives = new GenericProgressLifeComponent { decreaseLifeScenarios = [Scripts("of one"), Scripts("of two")] };
        var controller = new GenericProgressViewController { lifeComponent = lives };
        controller.Init();
        await controller.ShowProgress(
            [
                [new GenericProgressDecreaseLifeComponentData { FromLife = 0, ToLife = 0 }],
                [new GenericProgressDecreaseLifeComponentData { FromLife = 2, ToLife = 1 }]],
            default);
        Assert.Equal(["of one: 0", "of two: 1"], played);

        ScenarioList Scripts(string name) =>
            new([.. Enumerable.Range(0, 2).Select(left => Scenario.Of([Steps.Call(() => played.Add($"{name}: {left}"))]))]);
    }

    [Fact]
    public void PlacesOfATrackRepeatBetweenItsEnds()
    {
        var (start, low, high, end) = (Place(200), Place(150), Place(100), Place(300));
        var items = new GenericProgressScrollItems(start, end, low, high);
        // Between the two ends, low and high take turns, beginning with low at index 1.
        Assert.Equal([start, low, high, low, end], Enumerable.Range(0, 5).Select(index => items.GetItem(5, index)));
        // A position is the sum of the heights before it: 200, then 150, 100, 150 and 300. Index 5
        // equals the number of items and gives the whole length, 900.
        Assert.Equal([0, 200, 350, 450, 600, 900], Enumerable.Range(0, 6).Select(index => (int)items.GetItemPosition(5, index, vertical: true).Y));

        static GenericProgressScrollItems.Template Place(float height) => new(() =>
        {
            // The item carries a group of the given height, which is where its size comes from
            // when positions are added up.
            var item = new GenericProgressScrollItem();
            Nelvora.Game.Presentation.Theme.Pieces.Group(100, height).Add(item);
            return item;
        });
    }

    private IGenericProgressController Controller(string kind) =>
        new GenericProgressControllerFactory("a", Track, _rewards, IdleService.Of<ILogger>()).Create("popup", kind);

    private string Show(string kind, params (int Amount, int Lives)[] states) => Show(kind, false, states);

    /// <summary>
    /// The states are sent in order and the view data is read only once, after the last. The first
    /// state is thus the start of the animation, and a fall in between can add steps of its own.
    /// </summary>
    private string Show(string kind, bool isEnded, params (int Amount, int Lives)[] states)
    {
        var controller = Controller(kind);
        foreach (var (amount, lives) in states)
            Receive(amount, lives);
        var shown = Read(controller.GetViewData(firstAppearance: false, showFtue: false, isEnded));
        controller.Deinitialize();
        return shown;
    }

    /// <summary>
    /// The mission index is the amount divided by 50 and capped at 3, the last mission: 130 gives
    /// 2, and 200 gives 3 instead of 4. The lives travel in the extension data.
    /// </summary>
    private static void Receive(int amount, int lives) =>
        SignalBus.Get<GenericProgressDataUpdatedSignal>().Invoke(
            new("a", Math.Min(amount / 50, 3), amount, false, new(), new JObject { ["lifeItem"] = lives }));

    /// <summary>
    /// Parts without a text are left out of their step. A step that has only such parts still
    /// leaves an empty place between two commas, so it would show in a comparison.
    /// </summary>
    private static string Read(GenericProgressViewData? data) =>
        string.Join(", ", data!.ProgressSteps.Select(static step => string.Join(" ", step.Select(Read).Where(static part => part.Length > 0))));

    /// <summary>
    /// One "&gt;" marks lives that are lost and "&gt;&gt;" lives that are gained. Idle lives are
    /// the bare number, so "idle 3" is an idle bar and three lives in the same step.
    /// </summary>
    private static string Read(GenericProgressComponentData? part) => part switch
    {
        GenericProgressIdleBarComponentData => "idle",
        GenericProgressBarComponentData bar => string.Join(
            " ", bar.ProgressMissions.Select(static mission => $"{mission.MissionIndex}:{mission.FromPoint}>{mission.ToPoint}")),
        GenericProgressAccumulationComponentData points => $"+{points.AccumulationPoint}",
        GenericProgressIdleLifeComponentData lives => $"{lives.Life}",
        GenericProgressDecreaseLifeComponentData lives => $"lives {lives.FromLife}>{lives.ToLife}",
        GenericProgressIncreaseLifeComponentData lives => $"lives {lives.FromLife}>>{lives.Life}",
        GenericProgressInRewardIndicationComponentData rewards => $"{rewards.RewardsToCollect} wait",
        GenericProgressEndCollectAllComponentData => "collect",
        _ => "",
    };

    private sealed class Waiting : IGenericProgressRewardsService
    {
        public List<int> Missions { get; set; } = [];

        public List<int> GetUnclaimedMissions(string eventId) => Missions;
        public void ClaimMissionRewards(string eventId, int missionIndex) { }
        public List<IGenericRewardData>? GetMissionRewardsData(string eventId, int missionIndex) => null;
        public List<GenericRewardsPayloadData> GetMissionRewardsPayloadData(string eventId, int missionIndex) => [];
    }
}
