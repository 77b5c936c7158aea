/*
 * Checks the cup (starCup), the race (meadowDash) and the quest (beanstalk) in two ways. Tests of
 * single views put a board or an icon into a bare host and feed it handmade data. Tests of the
 * whole game get an EventGame from Begin, join by tapping, report results with Win, and leap ahead
 * with LetPass. Rest clears away what opens by itself between the steps, and PaidOnce restarts the
 * game to prove that a prize isn't paid again. PlayerData, LevelManager and SignalBus are static,
 * so the tests reach the running game directly.
 */
using System.Numerics;
using Core.Event;
using Data.DataBaseNS;
using Modules.LiveEvent.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Theme;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Tournament.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Features.Tests.Tournaments;

public sealed class TournamentsTests() : FeatureTests(typeof(TournamentLiveOp).Assembly)
{
    /// <summary>The title of the quest, before and after the player has joined.</summary>
    private const string Climb = "Win 7 levels in a row and share the prize!";

    /// <summary>
    /// Begin ends the kinds that aren't under test, so their popups and prizes don't disturb it. A
    /// kind missing from this list would go on running beside the tested one.
    /// </summary>
    private static readonly string[] Kinds = ["starCup", "meadowDash", "beanstalk"];

    /// <summary>
    /// The race needs five wins, and they arrive in different ways: one through WinLevel, two
    /// reported, one reported after the lines were cut, and one played after a restart. 1 + 2 + 1 +
    /// 1 = 5, so losing any of them would keep "You won!" away. The next round then asks for seven.
    /// </summary>
    [Fact]
    public void AWonRacePaysOnceAndIsFollowedByTheNextRound()
    {
        using var events = Begin("meadowDash");
        events.TapUntil(() => events.Finger.Sees("First to win 5 levels!"), "RaceIcon", "Join", "hand");
        Rest(events);
        events.WinLevel();
        Win(events, levels: 2);
        events.CutLines();
        Rest(events);
        Win(events, levels: 1);
        events.Restart();
        WinAndSeePointsArrive(events);
        events.TapUntil(() => events.Finger.Sees("You won!"), "RaceIcon", "hand");
        PaidOnce(events, "RaceIcon", 40, "Claim");
        events.TapUntil(() => events.Finger.Sees("First to win 7 levels!"), "RaceIcon", "Join", "hand");
    }

    [Fact]
    public void ARacesLessonPointsToTheButtonThatExplainsIt()
    {
        using var events = Begin("meadowDash");
        OpenFirstLesson(events);
        events.Game.Host.Run(1);
        // The hand must point to the button that stays.
        var buttons = events.Game.Host.World.FindAll<Button>()
            .Where(static button => button.Name == "info")
            .Select(static button => button.SceneObject.Transform.Position)
            .ToList();
        // The pattern wants exactly two buttons called "info", less than 0.2 apart: the
        // highlighted one has to lie over the one that remains. On failure, the positions are
        // printed.
        Assert.True(buttons is [var one, var other] && Vector3.Distance(one, other) < 0.2f, string.Join(", ", buttons));
    }

    /// <summary>
    /// The ranks given are Me 1, Ann 2, Ben 3, Mia 4 and Tim 5. Without a point, the view before
    /// the level swaps the player with the last runner, so Me gets 5 and Tim 1. With two points,
    /// and on the track in both cases, the ranks stay as they are.
    /// </summary>
    [Theory]
    [InlineData(0, "Ann 2, Ben 3, Me 5, Mia 4, Tim 1")]
    [InlineData(2, "Ann 2, Ben 3, Me 1, Mia 4, Tim 5")]
    public void BeforeTheFirstWinThePlayerIsLastBeforeALevel_ButNotOnTheTrack(int score, string beforeLevel)
    {
        using var host = NewHost();
        var users = new[] { "Me", "Ann", "Ben", "Mia", "Tim" }
            .Select((name, place) => new LeaderboardUserStateData { LeaderboardUserId = name, Rank = place + 1, Score = place == 0 ? score : 0 });
        var board = new LeaderboardEntryData(
            new LeaderboardStateData { UsersStates = [.. users] }, new TournamentRoundConfigData { LeaderboardSize = 5, TargetPoint = 5 });
        var below = new RacePreLevelParticipants();
        host.World.Add(below.SceneObject);
        var data = new TournamentLeaderboardViewData
        {
            TournamentViewData = new([new([board])]),
            CurrentLeaderboardUserId = "Me",
            UserCurrentStatus = LeaderboardUserStatus.Started,
            PreLevelLeaderboardToggle = true,
            TargetPoint = 5,
        };
        below.HandleLeaderboardEntries("race", data);
        Assert.Equal(beforeLevel, Places(below.SceneObject));

        var race = new RaceLeaderboardView();
        host.World.Add(race.SceneObject);
        race.HandleLeaderboardEntries(data.TournamentViewData, "race", new(IdleService.Of<ILogger>()), data).Forget();
        host.Run(6);
        Assert.Equal("Ann 2, Ben 3, Me 1, Mia 4, Tim 5", Places(race.SceneObject));
        // Six seconds have let the race play out. Only one runner may then wear a visible crown,
        // so hidden ones are left out of the count.
        Assert.Single(
            race.SceneObject.GetAllInChildren<Image>(),
            static picture => picture.SceneObject is { Name: "crown", ActiveInHierarchy: true });
    }

    /// <summary>The overtaken rows move aside. Some leave the list while they do, and are used again for others.</summary>
    [Fact]
    public void AfterALongClimbEveryRowIsInItsPlace()
    {
        using var host = NewHost();
        var users = Enumerable.Range(1, 30).Select(static place => TournamentSamples.User(place, 300 - place, isOwn: place == 2)).ToList();
        var data = new TournamentLeaderboardViewData
        {
            TournamentViewData = new([new([new LeaderboardEntryData(
                new LeaderboardStateData { UsersStates = users }, new TournamentRoundConfigData { LeaderboardSize = 30 })])]),
            CurrentLeaderboardUserId = users[1].LeaderboardUserId,
            CurrentRank = 2,
        };
        var (board, model) = (new LeaderboardView(700), new TournamentLiveOpModel(IdleService.Of<ILogger>()));
        // The player was last seen at 25 and is now at 2, so the board has a climb over 23 places
        // to play.
        model.UpdateLastSeenRank(25);
        host.World.Add(board.SceneObject);
        board.HandleLeaderboardEntries(data.TournamentViewData, "cup", model, data).Forget();
        host.Run(6);
        var list = board.SceneObject.GetAllInChildren<RecyclingList<LeaderboardEntryModel>>().Single();
        // Scrolling in steps of 50 brings the reused rows into view one after the other. A row
        // that kept its offset from the climb would be drawn beside its place.
        for (var scroll = 0; scroll < 1500; scroll += 50)
        {
            list.Scroll = scroll;
            Assert.All(
                list.SceneObject.GetAllInChildren<LeaderboardEntryView>(),
                static row => Assert.Equal(Vector2.Zero, Placing.RectOf(row).MotionOffset));
        }
    }

    [Fact]
    public void TheBoardShowsTheOldPlacesBeforeAnOvertaking()
    {
        using var host = NewHost();
        List<LeaderboardUserStateData> users =
        [
            new() { LeaderboardUserId = "Ann", Rank = 1, Score = 4 },
            new() { LeaderboardUserId = "Me", Rank = 2, Score = 3 },
            new() { LeaderboardUserId = "Ben", Rank = 3, Score = 3 },
        ];
        var data = new TournamentLeaderboardViewData
        {
            TournamentViewData = new([new([new LeaderboardEntryData(
                new LeaderboardStateData { UsersStates = users },
                new TournamentRoundConfigData { LeaderboardSize = 3, TargetPoint = 5 })])]),
            CurrentLeaderboardUserId = "Me",
            UserCurrentStatus = LeaderboardUserStatus.Started,
            TargetPoint = 5,
        };
        var model = new TournamentLiveOpModel(IdleService.Of<ILogger>());
        // Only Me and Ben have a last seen score. Ann has none and counts as 0, so the old order
        // is Ben with 3, Me with 2, Ann with 0. The new data puts Ann first with 4.
        model.UpdateUsersLastSeenScore("Me", 2, data.CurrentRound, data.PlayedRounds);
        model.UpdateUsersLastSeenScore("Ben", 3, data.CurrentRound, data.PlayedRounds);
        var race = new RaceLeaderboardView();
        host.World.Add(race.SceneObject);
        race.HandleLeaderboardEntries(data.TournamentViewData, "race", model, data).Forget();
        // Checked before the host has run at all, because the old places must already be there
        // when the board appears. The overtaking plays only afterwards.
        Assert.Equal("Ann 3, Ben 1, Me 2", Places(race.SceneObject));
        host.Run(6);
        Assert.Equal("Ann 1, Ben 3, Me 2", Places(race.SceneObject));
    }

    /// <summary>
    /// Reads each runner's last text as the place and gives "-" unless it is a single character, so
    /// it suits boards of up to nine. Sorting makes the result independent of the order in which
    /// the views are found.
    /// </summary>
    private static string Places(SceneObject shown) => string.Join(
        ", ",
        shown.GetAllInChildren<ParticipantEntryView>()
            .Select(
                static runner => $"{runner.hUserId} {(runner.SceneObject.GetAllInChildren<Text>()[^1].Value is { Length: 1 } place ? place : "-")}")
            .Order());

    /// <summary>
    /// 2880 minutes are 48 hours. With 50 hours left, the full time still fits and "48h" is
    /// promised. With 21 it doesn't, and the label must be missing.
    /// </summary>
    [Theory]
    [InlineData(50, true)]
    [InlineData(21, false)]
    public void TheInvitationBeforeALevelShowsTheRacesFullTime(int hoursLeft, bool isShown)
    {
        using var host = NewHost();
        var below = new RacePreLevelParticipants();
        host.World.Add(Pieces.Screen(below));
        below.HandleLeaderboardEntries("race", new TournamentLeaderboardViewData
        {
            TournamentViewData = new([new(
                [new LeaderboardEntryData(new LeaderboardStateData { UsersStates = [] }, new TournamentRoundConfigData { LeaderboardSize = 5 })])]),
            UserCurrentStatus = LeaderboardUserStatus.PreEnroll,
            PreLevelStartToggle = true,
            FixedDurationMinutes = 2880,
            ViewData = new() { TimeLeft = new() { Value = TimeSpan.FromHours(hoursLeft) } },
        });
        Assert.Equal(isShown, below.SceneObject.GetAllInChildren<Text>().Exists(static text => text.Value == "48h"));
    }

    /// <summary>
    /// Each round lasts 1440 minutes, a day. With 49 hours left in round 1, round 3 can still begin
    /// after 48. With 30 hours left in round 3, round 4 can begin but round 5 can't. The round
    /// before the current one is shown as well, hence "Round 2" in the last case.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 49, "Round 1, Round 2, Round 3")]
    [InlineData(1, 3, 3, "Round 1")]
    [InlineData(2, 5, 3, "Round 1, Round 2")]
    [InlineData(3, 5, 30, "Round 2, Round 3, Round 4")]
    public void TheInvitationToATournamentPromisesNoRoundThatCantCome(int round, int rounds, int hoursLeft, string expected)
    {
        using var host = NewHost();
        var join = TournamentJoinComponent.OfTournament();
        host.World.Add(Pieces.Screen(join));
        join.Initialize(new()
        {
            CurrentRound = round,
            Rounds =
                [.. Enumerable.Range(1, rounds).Select(static index => new TournamentRoundConfigData { Index = index, FixedDurationMinutes = 1440 })],
            ViewData = new() { TimeLeft = new() { Value = TimeSpan.FromHours(hoursLeft) } },
        });
        var shown = join.SceneObject.GetAllInChildren<Text>()
            .Select(static text => text.Value)
            .Where(static text => text.StartsWith("Round ", StringComparison.Ordinal));
        // A round's label may occur more than once, so duplicates are dropped. Sorting means that
        // the order on the screen isn't tested.
        Assert.Equal(expected, string.Join(", ", shown.Distinct().Order()));
    }

    /// <summary>
    /// Compares the player's X position among two and among five runners, on a board for five both
    /// times. A layout that spread only the runners present would move the player when others join.
    /// </summary>
    [Fact]
    public void AnEarlyRacerKeepsTheirPlaceWhenTheOthersJoin()
    {
        using var host = NewHost();
        Assert.Equal(PlaceAmong(5), PlaceAmong(2));

        float PlaceAmong(int runners)
        {
            var users = Enumerable.Range(1, runners)
                .Select(static rank => new LeaderboardUserStateData { LeaderboardUserId = rank == 1 ? "Me" : $"{rank}", Rank = rank });
            var below = new RacePreLevelParticipants();
            host.World.Add(Pieces.Screen(below));
            below.HandleLeaderboardEntries("race", new TournamentLeaderboardViewData
            {
                TournamentViewData = new([new([new LeaderboardEntryData(
                    new LeaderboardStateData { UsersStates = [.. users] }, new TournamentRoundConfigData { LeaderboardSize = 5 })])]),
                CurrentLeaderboardUserId = "Me",
                UserCurrentStatus = LeaderboardUserStatus.Started,
                PreLevelLeaderboardToggle = true,
            });
            host.Run(1);
            return below.SceneObject.GetAllInChildren<ParticipantEntryView>().Single(static runner => runner.IsPlayer).Transform.Position.X;
        }
    }

    [Fact]
    public void PartsThatNeedAConnectionAreGreyOffline()
    {
        using var events = Begin("meadowDash");
        events.Until(() => events.Finger.Sees("RaceIcon"));
        Assert.False(IsGrey());
        events.GoOffline();
        // A tenth of a second is all the icon gets, so it has to react to the lost connection
        // itself and not at some later refresh.
        events.Game.Host.Run(0.1f);
        Assert.True(IsGrey());

        bool IsGrey() => Placing.RectOf(events.Game.Host.World.FindAll<TournamentIconView>()[0].SceneObject).IsGrey;
    }

    /// <summary>The time until the end of the whole quest doesn't help a player who has fallen.</summary>
    [Fact]
    public void AfterAFallTheIconShowsWhenThePlayerCanClimbAgain()
    {
        using var host = NewHost();
        var icon = new CrocIconView();
        host.World.Add(Pieces.Screen(icon));
        var data = new TournamentBadgeViewData
        {
            EventType = TournamentLiveOpConst.StreakQuest,
            ViewData = new() { CooldownTimeLeft = new() { Value = TimeSpan.FromMinutes(12) } },
            TournamentLiveOpModel = new(IdleService.Of<ILogger>()),
            CurrentUserStateData = new() { Status = LeaderboardUserStatus.PreEnroll },
        };
        icon.Initialize(data);
        host.Run(1);
        // The whole list of texts is compared, so the countdown must stand alone and replace the
        // title. Twelve minutes read "12:00".
        Assert.Equal(["12:00"], new Finger(host).Texts());
        // Changes the value inside the data the icon already has, without initializing it again.
        // The icon must follow by itself and return to its title at zero.
        data.ViewData.CooldownTimeLeft.Value = TimeSpan.Zero;
        host.Run(1);
        Assert.Equal(["Beanstalk"], new Finger(host).Texts());
    }

    /// <summary>The first place stays free for the player.</summary>
    [Fact]
    public void DuringAFallEveryOtherPlayerHasTheirOwnPlace()
    {
        using var host = NewHost();
        host.World.Add(TournamentSamples.QuestFall());
        host.Run(8);
        var places = host.World.FindAll<CrocPlayerView>()
            .Where(static climber => climber.SceneObject.ActiveInHierarchy)
            .Select(static climber => Placing.RectOf(climber).AnchoredPosition)
            .ToList();
        // Guards the next check: with no visible climbers, or hardly any, distinct places would
        // prove nothing.
        Assert.True(places.Count > 3, $"{places.Count}");
        Assert.Equal(places.Count, places.Distinct().Count());
    }

    /// <summary>The top has room for three.</summary>
    [Fact]
    public void WhoStandsWithThePlayerOnTheLastLeafComesWithHimToTheTop()
    {
        using var host = NewHost();
        host.World.Add(TournamentSamples.QuestTop());
        // Half a second places the climbers on the leaf, where their heights are noted before the
        // move. More than three must stand there, or the limit of three at the top wouldn't be put
        // to the test.
        host.Run(0.5f);
        var climbers = host.World.FindAll<CrocPlayerView>().Where(static climber => climber.SceneObject.ActiveInHierarchy).ToList();
        var before = climbers.ConvertAll(HeightOf);
        Assert.True(climbers.Count > 3, $"{climbers.Count}");
        host.Run(3);
        // Counts who is still visible and now higher than before. Those who stay behind or vanish
        // don't count, and the result must be exactly three.
        Assert.Equal(
            3, climbers.Zip(before).Count(static climber => climber.First.SceneObject.ActiveInHierarchy && HeightOf(climber.First) > climber.Second));

        static float HeightOf(CrocPlayerView climber) => Placing.RectOf(climber).AnchoredPosition.Y;
    }

    /// <summary>On a slow line, the player can open the beanstalk before the backend has counted the last win.</summary>
    [Fact]
    public void AWinThatIsCountedWhileTheBeanstalkIsOpenLeadsUp()
    {
        using var host = NewHost();
        host.World.Add(TournamentSamples.Quest());
        host.Run(10);
        Assert.Contains("4/7", new Finger(host).Texts());
        // Twenty users with five points each; the first is the player's own and goes into the
        // signal a second time as the player's state. The open view must go from 4/7 to 5/7 and
        // mustn't take the change for a fall.
        List<LeaderboardUserStateData> users =
            [.. Enumerable.Range(1, 20).Select(static place => TournamentSamples.User(place, 5, isOwn: place == 1))];
        SignalBus.Get<TournamentPushReceivedSignal>().Invoke(TournamentLiveOpConst.StreakQuest, new(users[0], new() { UsersStates = users }));
        host.Run(5);
        Assert.Contains("5/7", new Finger(host).Texts());
        Assert.DoesNotContain("You have fallen!", new Finger(host).Texts());
    }

    [Fact]
    public void ARunnerStandsStraightAgainHoweverOftenHeStumbles()
    {
        using var host = NewHost();
        var lane = new RaceLaneView(color: 1, isOwn: false);
        host.World.Add(lane.SceneObject);
        // The second and third stumble begin while the one before may still be under way. If each
        // took the current tilt as its upright position, the runner would stay crooked. Only the
        // last one gets a full second to end.
        foreach (var seconds in (float[])[0.1f, 0.2f, 1])
        {
            lane.Stumble();
            host.Run(seconds);
        }
        Assert.Equal(0, Placing.RectOf(lane.SceneObject.GetInChildren<RaceCharacterView>()!).MotionAngle, 0.01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALongNameInARaceCanBeRead(bool hasPicture)
    {
        using var host = NewHost();
        var runner = new ParticipantEntryView(isOwn: false, hasPicture);
        host.World.Add(runner.SceneObject);
        runner.SetViewData(new LeaderboardEntryModel { name = "Grandma Muffin" });
        var name = runner.SceneObject.GetAllInChildren<Text>().First(static text => text.Value == "Grandma Muffin");
        // Read for its effect alone: the text has to be laid out before ShownSize can tell how far
        // the name was shrunk to fit.
        _ = name.Layout;
        Assert.True(name.ShownSize > 28, $"{name.ShownSize}");
    }

    /// <summary>
    /// ShownText is what remains after markup has been handled, unlike Value, which holds the raw
    /// string. A name taken for a tag would vanish from it. Both the card on the track and the row
    /// of the list are checked.
    /// </summary>
    [Fact]
    public void ARivalWhoseNameLooksLikeATagIsNamedAsWell()
    {
        using var host = NewHost();
        var (runner, row, rival) =
            (new ParticipantEntryView(isOwn: false, hasPicture: false), new LeaderboardEntryView(null), new LeaderboardEntryModel { name = "<b>" });
        host.World.Add(runner.SceneObject);
        host.World.Add(row.SceneObject);
        runner.SetViewData(rival);
        row.SetData(rival);
        Assert.All(
            [runner.SceneObject, row.SceneObject],
            static view => Assert.Contains("<b>", view.GetAllInChildren<Text>().Select(static text => text.ShownText)));
    }

    [Fact]
    public void ACardInARaceBearsTheChosenName_AndTellsWhoHasAPass()
    {
        using var host = NewHost();
        // Demands only that the two frames lead to different styles for the name, not which styles
        // these are.
        Assert.NotEqual(StyleOf(frame: 0), StyleOf(frame: 1));

        TextStyle StyleOf(int frame)
        {
            var runner = new ParticipantEntryView(isOwn: true, hasPicture: false);
            host.World.Add(runner.SceneObject);
            runner.SetViewData(new LeaderboardEntryModel { name = "Mimi", isPlayer = true, frameIndex = frame });
            return runner.SceneObject.GetAllInChildren<Text>().Single(static text => text.Value == "Mimi").Style;
        }
    }

    [Fact]
    public void ARacesPrizeCanBeClaimedOnceAllRunnersHaveArrived()
    {
        using var host = NewHost();
        host.World.Add(TournamentSamples.RaceWon());
        // After one second, runners are still on their way and no button may be there. After six
        // in all, there must be exactly one. Claims searches the world anew at each call.
        host.Run(1);
        Assert.Empty(Claims());
        host.Run(5);
        Assert.Single(Claims());

        IEnumerable<Button> Claims() => host.World.FindAll<Button>().Where(static button => button.Name == "Claim");
    }

    /// <summary>The device saves its list only now and then.</summary>
    [Fact]
    public async Task ANewBoardKeepsWhatTheDeviceHasJustHeardOfItsRace()
    {
        using var events = Begin("meadowDash");
        events.TapUntil(() => events.Finger.Sees("First to win 5 levels!"), "RaceIcon", "Join", "hand");
        Rest(events);
        // Line takes the place of the socket for a second fetcher service and hands the test its
        // message handler. Push is set only once InitializeAsync has subscribed, so that call must
        // be awaited first.
        var (list, line) = (events.Get<ILiveOpsDataFetcherService>(), new Line());
        var id = events.Game.Host.World.FindAll<TournamentIconView>(includeInactive: true)[0].IconData!.Id;
        await new TournamentDataFetcherService(line, events.Get<ILiveOpsSubject>(), events.Get<IOfflineService>(), list, events.Get<ILogger>())
            .InitializeAsync();
        var race = (await list.GetCachedEventAsync(id))!;
        // Works on a deep clone, so the change of priority reaches the list through
        // UpdateCachedEventsAsync alone and not through a shared object.
        var news = (JObject)race.data!.DeepClone();
        news["Priority"] = 7;
        await list.UpdateCachedEventsAsync([new() { eventId = id, eventType = race.eventType, data = news }]);
        line.Push!(new LeaderboardStateData { EventId = id, Version = 99 });
        TournamentLiveOpData? kept = null;
        // Each poll starts a new look and checks what an earlier one has found, because the
        // condition itself can't await. Version 99 shows that the pushed board was stored.
        events.Until(() =>
        {
            Look().Forget();
            return kept?.Leaderboard?.LeaderboardState?.Version == 99;
        });
        // If the service had written back its own older copy of the race along with the board, the
        // 7 would be lost.
        Assert.Equal(7, kept!.Priority);

        async Task Look() => kept = (await list.GetCachedEventAsync(id))!.data!.ToObject<TournamentLiveOpData>();
    }

    [Fact]
    public void RunnersWhomThePlayerHasNotSeenRunUpFromTheStart()
    {
        using var host = NewHost();
        var race = TournamentSamples.Race();
        host.World.Add(race);
        // The order is the point: a runner must be seen at 0 before one is seen at 7. RunUntil
        // returns false if its condition isn't met, which fails the test.
        Assert.True(host.RunUntil(() => Numbers().Contains("0")));
        Assert.True(host.RunUntil(() => Numbers().Contains("7")));

        IEnumerable<string> Numbers() => race.GetAllInChildren<RaceCharacterView>()
            .SelectMany(static runner => runner.SceneObject.GetAllInChildren<Text>())
            .Select(static text => text.Value);
    }

    /// <summary>
    /// A race promises its prize only to a winner and otherwise says "Finished". In a cup, rank 1
    /// with a reward for that rank is enough, even without IsWinner. While the cup is still active,
    /// the icon says nothing.
    /// </summary>
    [Theory]
    [InlineData(TournamentLiveOpConst.Race, "COMPENSATION_PERIOD", true, "Claim")]
    [InlineData(TournamentLiveOpConst.Race, "COMPENSATION_PERIOD", false, "Finished")]
    [InlineData(TournamentLiveOpConst.Tournament, "COMPENSATION_PERIOD", false, "Claim")]
    [InlineData(TournamentLiveOpConst.Tournament, "ACTIVE", false, "")]
    public void AnIconPromisesOnlyWhatThePlayerWillGet(string kind, string status, bool hasFinished, string expected)
    {
        using var host = NewHost();
        var icon = new IconAtTheEnd(new()
        {
            EventType = kind,
            ViewData = new(),
            TournamentLiveOpModel = new(IdleService.Of<ILogger>()),
            TournamentLiveOpData = new() { Status = status, EventType = kind },
            CurrentUserStateData = new() { Rank = 1, IsWinner = hasFinished, Status = LeaderboardUserStatus.Completed },
            RoundConfigData = new() { RoundRewards = [new()] },
        });
        Assert.Equal(expected, icon.Says);
        icon.BadgeResetStatus();
        Assert.Equal("", icon.Says);
    }

    /// <summary>The game was killed after the backend had accepted the player. None of our races has such a prize yet.</summary>
    [Fact]
    public void ThePrizeForJoiningComesAtTheNextStart_Once()
    {
        using var events = new EventGame(level: 48);
        // The payer and its helpers are built by hand from the game's container, so they share its
        // services, and the balance is noted before anything can be paid.
        var (root, coins) = (NelvoApplication.RootContainer, PlayerData.Coin);
        var states = root.Create<TournamentStatesProvider>(root.Resolve<ITournamentRoundConfigController>());
        var payer = root.Create<TournamentPayer>(
            "race", states, root.Resolve<ITournamentRoundConfigController>(), root.Create<TournamentActivationRewardsController>(states));
        var race = JsonConvert.DeserializeObject<TournamentLiveOpData>(
            """{"eventType": "race", "endDate": 4000000000000, "settings": {"activationRewards": [{"giftType": "Coin", "amount": 70}]}}""")!;
        // Joining is finished twice for the same race, as it would be if the game repeated it
        // after a kill. The 70 coins may come only once, and Rest leaves a second payment time to
        // appear.
        payer.FinishJoining(race, priority: 0);
        payer.FinishJoining(race, priority: 0);
        events.TapUntil(() => PlayerData.Coin > coins, "hand", "close", "Tap to collect");
        Rest(events);
        Assert.Equal(coins + 70, PlayerData.Coin);
    }

    /// <summary>
    /// The player joins but wins nothing, and 25 hours end the race. The new one asks for five wins
    /// again, while the race after a victory asks for seven.
    /// </summary>
    [Fact]
    public void ALostRaceCanBeRepeated()
    {
        using var events = Begin("meadowDash");
        events.TapUntil(() => events.Finger.Sees("First to win 5 levels!"), "Join", "RaceIcon");
        events.LetPass(TimeSpan.FromHours(25));
        events.Restart();
        Rest(events);
        events.TapUntil(() => events.Finger.Sees("Join"), "RaceIcon", "Continue", "New here? Tap to see how it works!", "hand", "OK", "close");
        events.TapUntil(() => events.Finger.Sees("First to win 5 levels!"), "Join", "RaceIcon");
    }

    /// <summary>The icon was still being created. So the tutorial would cover the lobby, and point at nothing.</summary>
    [Fact]
    public void AQuestThatEndsAsItBeginsIsNotExplained()
    {
        using var events = Begin("beanstalk");
        events.Change("beanstalk", "end");
        var clock = events.Game.Host.Clock;
        // Ends the quest 0.3, 0.4, 0.5, 0.6 and 0.7 seconds after it began, to hit different
        // moments in the creation of the icon. The bound of 0.75 keeps rounding errors of the sum
        // from dropping or adding a step.
        for (var pause = 0.3; pause < 0.75; pause += 0.1)
        {
            events.Change("beanstalk", "begin");
            Wait(pause);
            events.Change("beanstalk", "end");
            // A tutorial that was already on its way would open within these four seconds.
            Wait(4);
            Assert.DoesNotContain("Lesson", events.Finger.Reaches());
        }

        void Wait(double seconds)
        {
            var end = clock.UnscaledNow + seconds;
            events.Until(() => clock.UnscaledNow > end);
        }
    }

    /// <summary>An earlier run of the event removes its icon late.</summary>
    [Fact]
    public void ARaceWhoseIconIsTakenAwayWhileItLoadsGoesOn()
    {
        using var events = new EventGame(level: 48);
        Array.ForEach(Kinds, kind => events.Change(kind, "end"));
        // Registers the template of SlowIcon under its address. Without this, ShowIcon couldn't
        // find it.
        Templates.Scan(typeof(SlowIcon).Assembly);
        var (race, news) = ("", new Listeners());
        // Uses the first analytics message to learn the race's id and to ask for the slow icon
        // under the same id. Setting race at that moment makes it happen only once.
        news.Listen<TournamentAnalyticTriggerSignal>((TournamentAnalyticTriggerPayload told) =>
        {
            if (race.Length == 0)
                events.Get<IIconService>()
                    .ShowIcon(
                        new ResourceAsset(SlowIcon.Address),
                        new TournamentBadgeViewData
                        {
                            Id = race = told.EventId,
                            ViewData = new(),
                            TournamentLiveOpModel = new(IdleService.Of<ILogger>()),
                        },
                        IconContainerType.LobbyLeft)
                    .Forget();
        });
        events.Change("meadowDash", "begin");
        events.Until(() => events.Game.Host.World.FindAll<SlowIcon>().Count > 0);
        news.End();
        events.Game.Host.Run(1);
        // The slow icon never finishes appearing, so this takes it away while it is still being
        // shown. The race's real icon must come all the same.
        events.Get<IIconService>().HideIcon(race, IconContainerType.LobbyLeft).Forget();
        events.Until(() => events.Finger.Sees("RaceIcon"));
    }

    [Fact]
    public void ARaceThatEndsUnderItsFirstLessonTakesItAlong()
    {
        using var events = Begin("meadowDash");
        OpenFirstLesson(events);
        events.Change("meadowDash", "end");
        events.Until(() => !events.Finger.Sees("New here? Tap to see how it works!"));
    }

    private static void OpenFirstLesson(EventGame events) =>
        events.TapUntil(() => events.Finger.Sees("New here? Tap to see how it works!"), "RaceIcon", "Join");

    [Fact]
    public void ATournamentsPrizeIsPaidOnce()
    {
        // The other players have only two hours to win anything.
        using var events = Begin("starCup", TimeSpan.FromHours(70));
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "TournamentIcon", "close");
        Win(events, levels: 6);
        events.Restart();
        // The device sleeps through the end, and asks for the result while it has no connection.
        events.Get<IOfflineService>().OnLoginFailure();
        Assert.True(events.Get<IOfflineService>().IsOffline);
        events.CutLines();
        // The cup is already 70 hours old, and three more take it past its end. The prize must
        // still arrive after the result was asked for in vain.
        events.LetPass(TimeSpan.FromHours(3));
        PaidOnce(events, "TournamentIcon", 150, "Claim");
    }

    /// <summary>
    /// 25 hours end the first round, and the restart leads into the second, where the past round is
    /// shown. Twenty wins earn it a tick, but a single one doesn't.
    /// </summary>
    [Theory]
    [InlineData(20, true)]
    [InlineData(1, false)]
    public void TheCupTicksOnlyARoundThatWasWon(int levels, bool isWon)
    {
        using var events = Begin("starCup");
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "TournamentIcon");
        Win(events, levels);
        events.LetPass(TimeSpan.FromHours(25));
        events.Restart();
        events.TapUntil(
            () => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."),
            "Claim", "Continue", "TournamentIcon", "Tap to collect", "OK", "Tap to go on", "hand");
        Assert.Equal(isWon, events.Finger.Sees("check"));
    }

    [Fact]
    public void TheCupsInvitationLeadsToALevel()
    {
        using var events = Begin("starCup");
        Rest(events);
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "TournamentIcon");
        events.Until(() => events.Finger.TryTap("Join"));
        events.Until(() => events.Finger.Sees("Bigger start"));
    }

    [Theory]
    [InlineData(20, "Claim")]
    [InlineData(1, "Next time!")]
    public void ATapOpensTheResultOfACupsRound(int levels, string result)
    {
        using var events = Begin("starCup");
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "TournamentIcon");
        Win(events, levels);
        events.LetPass(TimeSpan.FromHours(25));
        events.Restart();
        // Everything that opens by itself has been read and closed by now, and the result mustn't
        // have been among it. It may open only when the icon is tapped.
        Rest(events);
        Assert.False(events.Finger.Sees("Round over"));
        events.TapUntil(() => events.Finger.Sees("Round over"), "TournamentIcon", "close");
        Assert.True(events.Finger.Sees(result), string.Join(", ", events.Finger.Texts()));
    }

    /// <summary>While the cup starts, nobody listens to the backend's messages about it.</summary>
    [Fact]
    public void TheResultOpensEvenIfTheRoundEndsJustBeforeTheCupStarts()
    {
        using var events = Begin("starCup");
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "TournamentIcon");
        Win(events, levels: 1);
        // Nobody else may watch the tournaments, or the end of the round would be noticed in the
        // usual way and the gap in question would never occur.
        events.LeaveTournamentsUnwatched();
        var list = SignalBus.Get<LiveOpsDataFetchedSignal<LiveOpsResponse>>();
        // Kept in a variable so that Unsubscribe gets the same delegate as Subscribe. The handler
        // runs when the restarting game has fetched its events, which is before the cup starts.
        Action<LiveOpsResponse> endRound = told => EndRound(told).Forget();
        list.Subscribe(endRound);
        events.Restart();
        list.Unsubscribe(endRound);
        events.TapUntil(
            () => events.Finger.Texts().Any(static text => text.StartsWith("Round over", StringComparison.Ordinal)), "TournamentIcon", "OK", "hand");

        async Task EndRound(LiveOpsResponse told)
        {
            var line = new Line();
            await new TournamentDataFetcherService(
                line, events.Get<ILiveOpsSubject>(), events.Get<IOfflineService>(),
                events.Get<ILiveOpsDataFetcherService>(), events.Get<ILogger>())
                .InitializeAsync();
            var board = told.events!
                .Single(static one => one.eventType == TournamentLiveOpConst.Tournament).data!
                .ToObject<TournamentLiveOpData>()!.Leaderboard!;
            var own = board.LeaderboardState!.UsersStates!.Single(user => user.LeaderboardUserId == board.LeaderboardUserId);
            (own.Status, own.IsFinal, own.Rank) = (LeaderboardUserStatus.Completed, true, 1);
            // A higher version marks the board as newer than the one the game already has. The
            // player's own state is now final, completed and first.
            board.LeaderboardState.Version++;
            line.Push!(board.LeaderboardState);
        }
    }

    [Fact]
    public void TheFirstPointsOfEachRoundAreSeenToArrive()
    {
        const string joined = "Win levels for points! 10 points bring you onto the board.";
        using var events = Begin("starCup");
        events.TapUntil(() => events.Finger.Sees(joined), "TournamentIcon");
        Win(events, levels: 5);
        WinAndSeePointsArrive(events);
        // 24.02 hours are a day and 72 seconds, just enough to pass into the next round. There,
        // the points start from nothing, and their arrival has to be shown again.
        events.LetPass(TimeSpan.FromHours(24.02));
        events.Restart();
        events.TapUntil(() => events.Finger.Sees(joined), "Claim", "Continue", "TournamentIcon", "Tap to collect", "OK", "Tap to go on", "hand");
        WinAndSeePointsArrive(events);
    }

    /// <summary>After three rounds of one day, some time of the cup is left. In it, the last round is repeated.</summary>
    [Fact]
    public void EachRoundOfTheCupPays()
    {
        const string joined = "Win levels for points! 10 points bring you onto the board.";
        using var events = Begin("starCup");
        events.TapUntil(() => events.Finger.Sees(joined), "TournamentIcon");
        // Three leaps of 24.02 hours make 72.06 and use up the regular rounds. The fourth round is
        // the short repetition and ends after 1.1 hours. The cup is over then, so only the prize
        // is awaited and no further board.
        for (var round = 1; round <= 4; round++)
        {
            Win(events, levels: 20);
            var coins = PlayerData.Coin;
            events.LetPass(round == 4 ? TimeSpan.FromHours(1.1) : TimeSpan.FromHours(24.02));
            events.Restart();
            events.TapUntil(
                () => PlayerData.Coin >= coins + 150 && (round == 4 || events.Finger.Sees(joined)),
                "Claim", "Continue", "TournamentIcon", "Tap to collect", "OK", "Tap to go on", "hand", "close");
        }
    }

    /// <summary>
    /// The seven wins are split by lost lines and by a restart: 4 + 2 + 1. Each part must survive,
    /// or the top isn't reached and nothing is paid.
    /// </summary>
    [Fact]
    public void ReachingTheTopPaysAShareOfThePrizeOnce()
    {
        using var events = Begin("beanstalk", isNew: false);
        Join(events, "QuestIcon", "These climb with you!");
        Rest(events);
        Win(events, levels: 4);
        events.CutLines();
        Rest(events);
        Win(events, levels: 2);
        events.Restart();
        Win(events, levels: 1);
        PaidOnce(events, "QuestIcon", 30, "Claim");
    }

    /// <summary>The backend keeps the result for the other device.</summary>
    [Fact]
    public void WhoHasFallenAndPlaysOnElsewhereAsksOnceForTheNextClimb()
    {
        using var events = Begin("beanstalk", isNew: false);
        Join(events, "QuestIcon", "These climb with you!");
        Rest(events);
        Report(events, "failAttempt");
        Rest(events);
        events.GoOnElsewhere();
        // Counts the claims sent after the pause that follows a fall. None would leave the player
        // waiting for the next climb, and many would mean that the answer for the other device is
        // asked for again and again.
        var (asked, signals) = (0, new Listeners());
        signals.Listen<TournamentClaimSentSignal>((string _) => { asked++; });
        events.LetPass(TimeSpan.FromMinutes(16));
        events.Game.Host.Run(3);
        signals.End();
        // It also asks again over a new connection, for which the game takes the leap in time.
        Assert.InRange(asked, 1, 2);
    }

    /// <summary>There is nothing to claim.</summary>
    [Fact]
    public void AClimbThatTheEndInterruptsLeavesNoIcon()
    {
        using var events = Begin("beanstalk");
        Join(events, "QuestIcon", "These climb with you!");
        Win(events, levels: 2);
        // Makes sure that the icon was there, so its absence later really comes from the end of
        // the quest.
        Assert.True(events.Finger.Sees("QuestIcon"));
        events.LetPass(TimeSpan.FromHours(74));
        events.TapUntil(() => !events.Finger.Sees("QuestIcon"), "close", "Tap to go on", "Continue");
    }

    /// <summary>By then, the next events have begun.</summary>
    [Theory]
    [InlineData("meadowDash", 0, "RaceIcon", "First to win 5 levels!", 40)]
    [InlineData("starCup", 70, "TournamentIcon", "Win levels for points! 10 points bring you onto the board.", 150)]
    [InlineData("beanstalk", 0, "QuestIcon", "These climb with you!", 30)]
    [InlineData("meadowDash", 0, "RaceIcon", "First to win 5 levels!", 40, true)]
    [InlineData("starCup", 70, "TournamentIcon", "Win levels for points! 10 points bring you onto the board.", 150, true)]
    [InlineData("beanstalk", 0, "QuestIcon", "These climb with you!", 30, true)]
    public void AWinnerWhoStaysAwayForAWeekIsPaidOnce(string name, int hours, string icon, string joined, int least, bool losesLooks = false)
    {
        using var events = Begin(name, TimeSpan.FromHours(hours), isNew: name != "beanstalk");
        Join(events, icon, joined);
        Win(events, levels: 7);
        // A player who returns also gets welcome gifts.
        events.Configure("WelcomeBackConfigDataModel.isActive", false);
        // Noted before the game ends, because the prize may already be paid while the lobby opens.
        // PaidOnce gets this value and doesn't read the balance itself.
        var coins = PlayerData.Coin;
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(8));
        if (losesLooks)
            events.LoseLooks();
        events.Game.OpenLobby();
        // "Claim" is passed in place of the icon too, so the event's icon is never tapped: the
        // result must open by itself after the absence.
        PaidOnce(events, "Claim", least, "Claim", coins);
    }

    /// <summary>The game is killed before it has saved the places in the cup. It starts without a connection when the cup is over.</summary>
    [Fact]
    public void APrizeThatOnlyTheBackendKnowsIsPaid()
    {
        using var events = Begin("starCup", TimeSpan.FromHours(70));
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "TournamentIcon", "close");
        events.Restart();
        Rest(events);
        // Comes before the wins, so what the device stores about them is lost and only the backend
        // knows the result.
        events.Game.DieHere();
        Win(events, levels: 7);
        events.Configure("WelcomeBackConfigDataModel.isActive", false);
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(8));
        // Starts the game offline and returns the action that restores the connection. Rest keeps
        // the game offline for some seconds first, so it has to learn of the prize after its
        // start.
        var comeBack = events.StartWithoutLine();
        Rest(events);
        comeBack();
        PaidOnce(events, "Claim", 150, "Claim");
    }

    [Theory]
    [InlineData("meadowDash", "RaceIcon", "First to win 5 levels!", 40, "Claim")]
    [InlineData("beanstalk", "QuestIcon", "These climb with you!", 30, "Claim")]
    public void APrizeThatIsTakenWhereThePlayerIsNoMoreWaitsForHim(string name, string icon, string joined, int least, string claim)
    {
        using var events = Begin(name, isNew: name != "beanstalk");
        Join(events, icon, joined);
        Rest(events);
        Win(events, levels: 7);
        events.TapUntil(() => events.Finger.Sees(claim), icon, "New here? Tap to see how it works!", "OK", "Tap to go on", "hand");
        // The outdated device may show the prize, but its state is replaced by the newer one:
        // after the restart the balance is back at this value. The claim must then still be open
        // and pay properly.
        var coins = PlayerData.Coin;
        events.GoOnElsewhere();
        events.TapUntil(() => events.Finger.Sees("Welcome back!"), claim, "New here? Tap to see how it works!", "OK");
        Assert.InRange(PlayerData.Coin, coins + least, int.MaxValue);
        events.Restart();
        Assert.Equal(coins, PlayerData.Coin);
        PaidOnce(events, icon, least, claim);
    }

    [Fact]
    public void ACupWithoutAWonLevelEndsWhenItsResultWasSeen()
    {
        using var events = Begin("starCup");
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "TournamentIcon");
        Rest(events);
        Assert.True(events.Finger.Sees("TournamentIcon"));
        events.LetPass(TimeSpan.FromHours(74));
        events.TapUntil(() => events.Finger.Sees("Round over"), "TournamentIcon");
        // Without a won level there is no place to show. Reading the result is all that is left to
        // do, and "Continue" must remove both the popup and the icon.
        Assert.False(events.Finger.Sees("Your place"));
        events.TapUntil(() => !events.Finger.Sees("TournamentIcon") && !events.Finger.Sees("Round over"), "Continue");
    }

    /// <summary>For this player, the cup is over a day before the next one begins. Nothing else ends meanwhile.</summary>
    [Fact]
    public void TheNextCupAppearsWhenItBegins()
    {
        // Starts on a chosen day and leaves the schedule alone, where other tests use Begin. The
        // cup ends within 14 hours, must stay away while the player rests, and is back nine days
        // later.
        using var events = new EventGame(level: 48, day: 11);
        events.Until(() => events.Finger.Sees("TournamentIcon"));
        events.LetPass(TimeSpan.FromHours(14));
        events.Until(() => !events.Finger.Sees("TournamentIcon"));
        Rest(events);
        Assert.False(events.Finger.Sees("TournamentIcon"));
        Rest(events);
        events.LetPass(TimeSpan.FromDays(9));
        events.TapUntil(() => events.Finger.Sees("TournamentIcon"), "close");
    }

    /// <summary>Its next run has begun while the game was closed.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(90)]
    public void ACupThatBeganWithoutAConnectionAppearsWithTheNextOne(int secondsWithout)
    {
        using var events = new EventGame(level: 48);
        Rest(events);
        Assert.False(events.Finger.Sees("TournamentIcon"));
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(3));
        var comeBack = events.StartWithoutLine();
        events.Game.Host.Run(secondsWithout);
        Assert.DoesNotContain(events.Game.Errors, static error => error.Contains("couldn't start"));
        comeBack();
        events.Until(() => !events.Get<IOfflineService>().IsOffline);
        // The time counts from the moment the game knows it is online, not from the return of the
        // line. The icon must come within 15 seconds of that, however long the game ran without a
        // connection.
        var connected = events.Game.Host.Clock.Now;
        events.TapUntil(() => events.Finger.Sees("TournamentIcon"), "hand", "close");
        Assert.InRange(events.Game.Host.Clock.Now - connected, 0, 15);
    }

    [Fact]
    public void TheClimbIsShownWhenTheLobbyCanBeTapped()
    {
        using var events = Begin("beanstalk", isNew: false);
        Join(events, "QuestIcon", "These climb with you!");
        Rest(events);
        events.TapUntil(static () => LevelManager.Instance is { levelState: LevelState.InLevel }, "Continue", "Tap to go on", "Play", "OK", "close");
        events.Game.Host.Run(1);
        // Wins the level in the game itself, because the climb has to be shown on the way back to
        // the lobby. Win would only send a report.
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.TapUntil(() => events.Finger.Sees(Climb), "Tap to collect", "Tap to go on", "Continue", "hand");
        // The title alone isn't enough: the tap must succeed at the very moment it becomes
        // visible. If it doesn't, the message tells what the finger reaches.
        Assert.True(events.Finger.TryTap("Tap to go on"), events.Finger.Reaches());
    }

    /// <summary>A lost level costs a win streak, but not the place in a race.</summary>
    [Theory]
    [InlineData(
        "starCup", "TournamentIcon", "Win levels for points! 10 points bring you onto the board.",
        "Keep winning", "X5", "You will lose a life and your win streak!")]
    [InlineData("meadowDash", "RaceIcon", "First to win 5 levels!", "After a win", "3/5", "You will lose a life!")]
    public void QuittingShowsWhatAWinWouldGive_AndWhatIsReallyLost(string name, string icon, string joined, string how, string inReach, string loss)
    {
        using var events = Begin(name);
        events.TapUntil(() => events.Finger.Sees(joined), icon, "Join");
        Rest(events);
        Win(events, levels: 2);
        events.EnterLevel();
        events.TapUntil(() => events.Finger.Sees("Wait!"), "Home", "gear", "Tap to continue");
        string[] told = [how, inReach, loss];
        // Compares the three expected texts with those among them that are seen, so a failure
        // names the missing one. In the race, two wins are counted and the level being played
        // would make it 3/5.
        Assert.Equal(told, told.Where(events.Finger.Sees));
    }

    [Fact]
    public void TheFirstQuestExplainsItselfOnce()
    {
        using var events = Begin("beanstalk", isNew: false);
        string[] lessons =
        [
            "A new quest! Tap to climb the stalk.", "Each win takes you one leaf up. Join the others!", "This is how far you have climbed.",
            "These still climb with you. Whoever loses a level falls.", "All who reach the cloud share the prize!",
        ];
        // The first tutorial opens by itself.
        events.Until(() => events.Finger.Sees(lessons[0]));
        foreach (var lesson in lessons)
        {
            // Players who join at once get no tutorial.
            if (lesson == lessons[1])
                events.TapUntil(() => events.Finger.Sees(lesson), "QuestIcon");
            else
                Join(events, "QuestIcon", lesson, "Tap to go on");
            // A lesson must still be there after two seconds without a tap, or the player couldn't
            // read it.
            events.Game.Host.Run(2);
            Assert.True(
                events.Finger.Sees(lesson),
                $"gone before it was read: {lesson}; the screen says: {string.Join(", ", events.Finger.Texts())}");
        }
        Rest(events);
        events.Restart();
        events.TapUntil(() => events.Finger.Sees(Climb), "QuestIcon");
        events.Game.Host.Run(2);
        // Not a single lesson may come back once all were read, even after a restart.
        Assert.DoesNotContain(lessons, events.Finger.Sees);
    }

    /// <summary>The player hasn't read it before.</summary>
    [Fact]
    public void TheBoardAfterAFallExplainsItself()
    {
        const string lesson = "This is how far you have climbed.";
        using var events = Begin("beanstalk", isNew: false);
        Join(events, "QuestIcon", lesson, "Tap to go on");
        // Restarts while the lesson is on the screen and not yet tapped away, so it counts as
        // unread. Quitting a level then makes the player fall, and the board shown after that must
        // bring the lesson again.
        events.Restart();
        events.EnterLevel();
        events.TapUntil(static () => GameStateManager.Instance!.GetGameState() == GameState.LOBBY, "Quit", "Home", "gear", "Tap to continue");
        events.Until(() => events.Finger.Sees("You have fallen!"));
        Assert.True(events.Finger.Sees(lesson));
    }

    [Fact]
    public void AfterEnteringANameTheRaceInvites()
    {
        // Doesn't use Begin, which already enters a name and so would keep the profile from
        // opening.
        using var events = new EventGame(level: 48);
        events.Change("starCup", "end");
        events.Change("beanstalk", "end");
        events.Change("meadowDash", "begin");
        events.TapUntil(() => events.Finger.Sees("Your profile"), "RaceIcon");
        events.Get<IPlayerCredentialsService>().UpdateCredentials("Mimi", 2);
        events.TapUntil(() => events.Finger.Sees("The first to finish wins the prize. Everyone else can try again."), "close");
    }

    /// <summary>
    /// Unlike the race, the cup needs no further consent: once the name is known, its board opens
    /// as that of a player who takes part.
    /// </summary>
    [Fact]
    public void AfterEnteringANameForACupTheCupOpens()
    {
        using var events = new EventGame(level: 48);
        events.Change("meadowDash", "end");
        events.Change("beanstalk", "end");
        events.Change("starCup", "begin");
        events.TapUntil(() => events.Finger.Sees("Your profile"), "TournamentIcon", "hand");
        events.Get<IPlayerCredentialsService>().UpdateCredentials("Mimi", 2);
        events.TapUntil(() => events.Finger.Sees("Win levels for points! 10 points bring you onto the board."), "close");
    }

    [Fact]
    public void TheOperatorCanShowARaceToEverybody()
    {
        using var events = Begin("meadowDash");
        Rest(events);
        // Proves that no popup is open beforehand. After "show", a "close" button can be tapped,
        // so the race must have opened without the player's doing.
        Assert.False(events.Finger.TryTap("close"));
        events.Change("meadowDash", "show");
        events.Tap("close");
    }

    /// <param name="name">The event to begin. No other event of its kind runs.</param>
    /// <param name="later">How long after its beginning the test starts.</param>
    /// <param name="isNew">If false, uses the event that runs anyway. With two quests at once, both would have tutorials.</param>
    private static EventGame Begin(string name, TimeSpan later = default, bool isNew = true)
    {
        var events = new EventGame(level: 48);
        // With isNew, the tested event is ended here as well, so the "begin" that follows starts a
        // fresh run. Otherwise it is left alone and keeps the run it already has.
        foreach (var kind in Kinds.Where(kind => isNew || kind != name))
            events.Change(kind, "end");
        if (isNew)
            events.Change(name, "begin");
        events.LetPass(later);
        // The others have begun again.
        foreach (var kind in Kinds.Where(kind => kind != name && later > default(TimeSpan)))
            events.Change(kind, "end");
        // With a name already entered, the game doesn't open the profile when an event is tapped.
        events.Get<IPlayerCredentialsService>().UpdateCredentials("Mimi", 2);
        return events;
    }

    /// <summary>The quest's question is answered with "Play". In the lobby, "Play" would begin a level.</summary>
    private static void Join(EventGame events, string icon, string joined, string further = "Join") => events.TapUntil(
        () => events.Finger.Sees(joined) || (events.Finger.Sees(Climb) && events.TryTap("Play") && false), icon, further, "Continue");

    /// <summary>
    /// Only reports wins to the backend and plays no level, so twenty are quick. Tests that need
    /// what the lobby shows after a level win one in the game instead. The final Rest gives the
    /// answers time to arrive.
    /// </summary>
    private static void Win(EventGame events, int levels)
    {
        // On a busy machine, the connection returns late. Messages that are sent without one are lost.
        events.Until(() => !events.Get<IOfflineService>().IsOffline);
        for (var level = 0; level < levels; level++)
            Report(events, "winAttempt");
        Rest(events);
    }

    /// <summary>Reports a level as the game does when it is over.</summary>
    private static void Report(EventGame events, string result)
    {
        var report = JObject.Parse("""{"payload":{"progression":"regular","metadata":{"score":3}}}""");
        report["action"] = result;
        events.Get<IWebsocketRequestService>().Send("client-actions", "clientAction", report);
    }

    private static void WinAndSeePointsArrive(EventGame events)
    {
        // Plays a real level, since the points fly to the icon only when the player returns from
        // one. While there is no icon, Find gives null, and "== true" turns that into "not yet".
        events.EnterLevel();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.TapUntil(
            () => events.Game.Host.World.Find<TournamentIconView>()
                ?.SceneObject.GetAllInChildren<Text>()
                .Exists(static text => text.Value.StartsWith('+')) == true,
            "Tap to collect", "OK", "Continue", "Tap to go on", "hand", "close");
    }

    /// <summary>Reads and closes everything that opens by itself.</summary>
    private static void Rest(EventGame events)
    {
        // Goes on for five seconds of game time, however much there is to tap. "Claim", "Join" and
        // "Tap to collect" are left out on purpose: resting mustn't take part in anything or
        // collect a prize.
        var end = events.Game.Host.Clock.Now + 5;
        events.TapUntil(
            () => events.Game.Host.Clock.Now > end, "New here? Tap to see how it works!",
            "OK", "Continue", "Tap to go on", "hand", "close");
    }

    /// <summary>
    /// First waits until at least the expected amount has come; it may be more, as other gifts can
    /// arrive too. Then it takes the new balance as the measure, restarts, rests, taps the icon
    /// once more and demands that nothing was added. Callers whose prize may arrive before this
    /// call pass the earlier balance as before.
    /// </summary>
    private static void PaidOnce(EventGame events, string icon, int least, string claim, int? before = null)
    {
        var coins = before ?? PlayerData.Coin;
        events.TapUntil(
            () => PlayerData.Coin >= coins + least, claim, "Tap to collect", icon,
            "New here? Tap to see how it works!", "OK", "Tap to go on", "hand");
        coins = PlayerData.Coin;
        events.Restart();
        Rest(events);
        events.Finger.TryTap(icon);
        Rest(events);
        Assert.Equal(coins, PlayerData.Coin);
    }

    /// <summary>
    /// An icon whose Show returns a task that never completes, which holds it in the state of still
    /// appearing. It is created through its address, once Templates.Scan has found the attribute.
    /// </summary>
    private sealed class SlowIcon : IconView
    {
        public const string Address = "slowIcon";
        private SlowIcon() => Pieces.Group(0, 0).With(this);

        [Template(Address)] public static SceneObject Create() => new SlowIcon().SceneObject;
        public override Task Show() => new TaskCompletionSource().Task;
    }

    /// <summary>
    /// Applies the data in the constructor and opens up Call, so a test can read what the icon says
    /// without showing it in a lobby.
    /// </summary>
    private sealed class IconAtTheEnd : TournamentIconView
    {
        public IconAtTheEnd(TournamentBadgeViewData data) : base("Icon", "Icon", "flag") => UpdateData(data);

        public string Says => Call;
    }

    /// <summary>
    /// A channel without a network: it keeps the handler of the latest subscription, and the test
    /// sends messages by calling it. Push is null before that, and also if the handler takes
    /// another type than LeaderboardStateData. There are never unhandled messages.
    /// </summary>
    private sealed class Line : IWebSocketChannelService
    {
        public Action<LeaderboardStateData>? Push { get; private set; }
        public void Subscribe<T>(string topic, Action<T>? messageReceiverAction) => Push = messageReceiverAction as Action<LeaderboardStateData>;
        public void Unsubscribe<T>(string topic, Action<T>? messageReceiverAction) { }
        public List<T?> GetUnhandledMessagesByTopic<T>(string topic) => [];
    }
}
