/*
 * Builds scenes with invented players that show the tournament, race and streak quest views. The
 * methods marked as samples choose scores, places and a view, and the private helpers do the rest.
 * Board and Ladder make the rows and pass them to Show, while Joining, Ending and Explaining fill
 * the other popups. Open puts a view under a sky, and Start adds an "Opener" object whose
 * WhenShown component holds the callback that gives the view its data. The player is recognised by
 * the id in Own, so a board's rows must contain one with it.
 */
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Screens.Widgets;
using Newtonsoft.Json.Linq;
using QRX_Ordino.Scripts;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Rounds against players who don't exist.</summary>
public static class TournamentSamples
{
    /// <summary>
    /// The id of the player's row. Standing looks the row up by it and reads its status, so rows
    /// without it would end in a null reference.
    /// </summary>
    private const string Own = "own";

    /// <summary>
    /// Read anew on each access. User picks a name with place * 7 % Count, so the list must not be
    /// empty; with 100 names, the third place gets the name at index 21.
    /// </summary>
    private static List<string> Names => NameListUtils.CurrentNamesList.names;

    /// <summary>The player has climbed from the fifth place to the third.</summary>
    [Sample("tournament")]
    public static SceneObject Climb() => Board<TournamentPopupView>(TournamentLiveOpConst.Tournament,
        [410, 365, 350, 330, 300, 270, 240, 180, 150, 120, 90, 75, 60, 45, 20], ownPlace: 3, target: 10, static model => model.UpdateLastSeenRank(5));

    /// <summary>
    /// The player is second with 5 points and was last seen with 3. The leader's 7 points are below
    /// the target of 10, so Board leaves the race running.
    /// </summary>
    [Sample("race")]
    public static SceneObject Race() => Board<RacePopupView>(TournamentLiveOpConst.Race, [7, 5, 4, 3, 1], ownPlace: 2, target: 10, static model =>
    {
        model.UpdateUsersLastSeenScore(Own, 3, 1, 1);
        model.UpdateRoundLeaderboardFtue(1, 1);
    });

    /// <summary>
    /// The scores are turned into rows by position, so the two players with 3 points still get
    /// ranks 3 and 4. The player is the one at index 1, second with 4 points. The cast gives the
    /// collection a type, which Select needs.
    /// </summary>
    [Sample("raceBeforeLevel")]
    public static SceneObject RaceBeforeLevel()
    {
        var view = new RacePreLevelParticipants();
        var data = Standing(
            TournamentLiveOpConst.Race,
            [.. ((long[])[5, 4, 3, 3, 1]).Select(static (score, index) => User(index + 1, score, isOwn: index == 1))],
            10);
        // This passes the scene object and not a popup, so the overload without ShowAsync is taken
        // and the callback alone fills the view.
        return Open(view.SceneObject, () => view.HandleLeaderboardEntries("race", data));
    }

    /// <summary>
    /// Nobody has points yet, and the player is the last of five.
    /// </summary>
    [Sample("raceInvitation")]
    public static SceneObject RaceInvitation()
    {
        var view = new RacePreLevelParticipants();
        // Standing copies the status from the player's row, and User makes rows that have started.
        // The copy therefore overrides it with PreEnroll, and adds the values that concern
        // joining.
        var data = Standing(TournamentLiveOpConst.Race, [.. Enumerable.Range(1, 5).Select(static rank => User(rank, 0, isOwn: rank == 5))], 10) with
        {
            UserCurrentStatus = LeaderboardUserStatus.PreEnroll,
            PreLevelStartToggle = true,
            ForceJoinToggle = false,
            FixedDurationMinutes = 60,
            ActivationRewards = GenericRewardsData.FromGifts([new(1, 0, GiftType.Booster)]),
        };
        return Open(view.SceneObject, () => view.HandleLeaderboardEntries("race", data));
    }

    /// <summary>
    /// Lays the lesson over the finished race sample. The popup's tutorial object and the lesson
    /// get the same injector, which is what connects them, so both must receive it before the
    /// lesson is shown.
    /// </summary>
    [Sample("raceLesson")]
    public static SceneObject RaceLesson()
    {
        var (race, lesson, things) = (Race(), TournamentInfoComponent.OfRace(), new TutorialInjector());
        // The lesson lies on the popup's own button.
        race.GetInChildren<TutorialObject>(includeInactive: true)!.Receive(things);
        // The lesson uses the injector that the button has just received.
        lesson.Inject(new EditorLogger(), things);
        return race.Add(Screen(lesson.SceneObject).Add(new SceneObject("Teacher").With(new WhenShown(() =>
        {
            // The lesson gets its data first, is then shown, and only then starts its tutorial.
            lesson.Initialize(new() { ViewData = ViewData(TournamentLiveOpConst.Race), ShouldShowFtue = true });
            lesson.ShowAsync().Forget();
            lesson.ShowFtue("");
        }))));
    }

    /// <summary>
    /// The first score equals the target of 10, so Board marks all rows as completed and final, and
    /// the player alone as the winner.
    /// </summary>
    [Sample("raceWon")]
    public static SceneObject RaceWon() => Board<RacePopupView>(TournamentLiveOpConst.Race, [10, 8, 7, 5, 2], ownPlace: 1, target: 10, static model =>
    {
        model.UpdateUsersLastSeenScore(Own, 9, 1, 1);
        // Pairs of a place and the score last seen there. The ids must have the form that User
        // gives to the other players. Three of them have gained points since, for example from 7
        // to 8 at the second place; the fourth place stays at 5.
        foreach (var (place, seen) in ((int, int)[])[(2, 7), (3, 6), (4, 5), (5, 1)])
            model.UpdateUsersLastSeenScore($"player{place}", seen, 1, 1);
        model.UpdateRoundLeaderboardFtue(1, 1);
    });

    /// <summary>Two steps up.</summary>
    [Sample("quest")]
    public static SceneObject Quest() => Ladder(score: 4, seen: 2, isLoser: false);

    /// <summary>
    /// The player's score stays at 3 while others stand one step higher. The loser flag also makes
    /// Standing ask for the tap to continue.
    /// </summary>
    [Sample("questFall")]
    public static SceneObject QuestFall() => Ladder(score: 3, seen: 3, isLoser: true);

    /// <summary>
    /// A score of 7 is the target, so Ladder marks the player as a winner, and the prize follows
    /// when the view reports that its scenario has finished.
    /// </summary>
    [Sample("questTop")]
    public static SceneObject QuestTop() => Ladder(score: 7, seen: 6, isLoser: false);

    /// <summary>
    /// As in the race lesson, one injector connects both sides, but here all tutorial objects of
    /// the board receive it, even inactive ones.
    /// </summary>
    [Sample("questLesson")]
    public static SceneObject QuestLesson()
    {
        var (quest, lesson, things) = (Quest(), StreakQuestLessons.ReadStalk(), new TutorialInjector());
        quest.GetAllInChildren<TutorialObject>(includeInactive: true).ForEach(thing => thing.Receive(things));
        lesson.Get<Lesson>()!.Receive(things);
        return quest.Add(lesson);
    }

    [Sample("tournamentJoin")]
    public static SceneObject Join() => Joining(TournamentJoinComponent.OfTournament(), TournamentLiveOpConst.Tournament);

    [Sample("raceJoin")]
    public static SceneObject RaceJoin() => Joining(TournamentJoinComponent.OfRace(), TournamentLiveOpConst.Race);

    [Sample("questJoin")]
    public static SceneObject QuestJoin() => Joining(new CrocPreLeaderboardView(), TournamentLiveOpConst.StreakQuest);

    /// <summary>
    /// A hundred players without points, the player at the first place. The count given to
    /// Initialize, the number of rows and the size of the round have to agree.
    /// </summary>
    [Sample("questCompetitors")]
    public static SceneObject QuestCompetitors()
    {
        var view = new CrocCompetitorsView();
        return Open(view.SceneObject, () =>
        {
            view.Initialize("quest", 800, 100, static () => { });
            view.UpdateCompetitors(
                Own,
                new() { UsersStates = [.. Enumerable.Range(1, 100).Select(static place => User(place, 0, isOwn: place == 1))] },
                Round(TournamentLiveOpConst.StreakQuest, 1, 100, 7));
        });
    }

    /// <summary>
    /// The third place gets a chest of the third kind with 300 / 3 = 100 coins.
    /// </summary>
    [Sample("tournamentEnd")]
    public static SceneObject End() => Ending(TournamentEndRoundPopup.OfTournament(), [410, 365, 350, 330, 300], ownPlace: 3, PrizeOf(3));

    [Sample("tournamentEndAsFirst")]
    public static SceneObject EndAsFirst() => Ending(TournamentEndRoundPopup.OfTournament(), [410, 365, 350, 330, 300], ownPlace: 1, PrizeOf(1));

    /// <summary>
    /// The scores fall from 400 to 20 in steps of 20, so the seventeenth place has 80 points. That
    /// is beyond the ten top players set in Result, and the missing prize brings the close button.
    /// </summary>
    [Sample("tournamentEndWithoutPrize")]
    public static SceneObject EndWithoutPrize() =>
        Ending(
            TournamentEndRoundPopup.OfTournament(),
            [.. Enumerable.Range(1, 20).Select(static place => 420L - 20 * place)], ownPlace: 17, prize: null);

    /// <summary>
    /// QuestPrize already carries its own opener, so it only needs the sky behind it.
    /// </summary>
    [Sample("questEnd")]
    public static SceneObject QuestEnd() => Screen(DaySky()).Add(QuestPrize());

    [Sample("tournamentInfo")]
    public static SceneObject Info() => Explaining(TournamentInfoComponent.OfTournament(), TournamentLiveOpConst.Tournament);

    [Sample("raceInfo")]
    public static SceneObject RaceInfo() => Explaining(TournamentInfoComponent.OfRace(), TournamentLiveOpConst.Race);

    [Sample("questInfo")]
    public static SceneObject QuestInfo() => Explaining(new CrocInfoView(), TournamentLiveOpConst.StreakQuest);

    /// <summary>A won level has brought the player from the twelfth place to the eighth.</summary>
    [Sample("tournamentIcon")]
    public static SceneObject Climbing()
    {
        var (icon, model, own) = (TournamentIconView.OfTournament(), new TournamentLiveOpModel(new EditorLogger()), User(8, 350, isOwn: true));
        // The first list given to the converter is the present state and the second the earlier
        // one. The same player rises from 325 to 350 points, and the 25 between them are what
        // IconOpener lets the icon collect.
        var data = new TournamentBadgeViewData
        {
            EventType = TournamentLiveOpConst.Tournament,
            ViewData = ViewData(TournamentLiveOpConst.Tournament),
            TournamentLiveOpModel = model,
            CurrentUserStateData = own,
            CurrentRank = own.Rank,
            Steps = new TournamentBadgeDataConverter { LeaderboardUserId = Own }.GetViewData(
                new() { UsersStates = [own] }, new() { UsersStates = [User(12, 325, isOwn: true)] },
                tournamentRoundConfigData: null, firstAppearance: false, showFtue: false),
        };
        // The component sits on a child of the icon and does its work when it starts.
        return icon.SceneObject.Add(new SceneObject("Opener").With(new IconOpener(icon, data)));
    }

    /// <summary>A player's row. The name and the picture depend on the place.</summary>
    public static LeaderboardUserStateData User(int place, long score, bool isOwn) => new()
    {
        LeaderboardUserId = isOwn ? Own : $"player{place}",
        UserMetadata = new JObject
        {
            ["nickName"] = place == 4 ? "Grandma Muffin" : Names[place * 7 % Names.Count],
            ["profilePicture"] = isOwn ? 0 : 1 + place % 11,
            ["frameIndex"] = place % 5 == 0 ? 1 : 0,
            ["avatarUrl"] = "",
        },
        Score = score,
        Rank = place,
        Round = 1,
        PlayedRounds = 1,
        Status = LeaderboardUserStatus.Started,
    };

    /// <summary>
    /// Makes one row for each score. The scores must be in descending order, because ranks follow
    /// from position and only the first score is compared with the target. The own place counts
    /// from 1 and must lie within the scores, or no row would be the player's.
    /// </summary>
    private static SceneObject Board<T>(string type, long[] scores, int ownPlace, int target, Action<TournamentLiveOpModel> prepare)
        where T : TournamentBasePopupView, new()
    {
        var users = scores.Select((score, index) => User(index + 1, score, index == ownPlace - 1)).ToList();
        // Reaching the target ends a race. A board of the tournament type isn't ended by points.
        var isOver = type != TournamentLiveOpConst.Tournament && scores[0] >= target;
        // The filter ignores the row, so the loop runs over all rows or none. With a target of 10
        // and scores of 10, 8 and 7, all three are completed and only the first has won.
        foreach (var user in users.Where(_ => isOver))
        {
            user.Status = LeaderboardUserStatus.Completed;
            user.IsFinal = true;
            user.IsWinner = user.Score >= target;
        }
        return Show<T>(type, users, target, prepare);
    }

    /// <summary>
    /// Builds a streak quest with a hundred players, the player first in the list whatever the
    /// score. The score is a step from 0 to 7.
    /// </summary>
    private static SceneObject Ladder(long score, long seen, bool isLoser)
    {
        List<LeaderboardUserStateData> users = [User(1, score, isOwn: true)];
        // How many players have reached each step, by index. The last count that still covers a
        // place gives its step: place 60 fits into 75 but not into 56, so it is on step 1, and
        // place 20 is on step 5. That is then limited to the player's score, or to one more if the
        // player has lost: with a score of 4, place 20 stands on step 4.
        int[] left = [100, 75, 56, 42, 32, 24, 18, 14];
        for (var place = 2; place <= left[0]; place++)
            users.Add(User(place, Math.Min(Array.FindLastIndex(left, count => place <= count), score + (isLoser ? 1 : 0)), isOwn: false));
        users[0].IsLoser = isLoser;
        users[0].IsWinner = score == 7;
        // User makes started rows, so only the winner's status has to change; a fallen player
        // remains started.
        if (users[0].IsWinner)
            users[0].Status = LeaderboardUserStatus.Completed;
        return Show<CrocPopUpView>(TournamentLiveOpConst.StreakQuest, users, 7, model => model.UpdateLeaderboardLastSeenScore(seen));
    }

    /// <summary>
    /// Prepares the model with what the player has seen before, and opens the board with it. This
    /// happens at once, outside the callback, so the model is ready when the view receives it.
    /// </summary>
    private static SceneObject Show<T>(string type, List<LeaderboardUserStateData> users, int target, Action<TournamentLiveOpModel> prepare)
        where T : TournamentBasePopupView, new()
    {
        var model = new TournamentLiveOpModel(new EditorLogger());
        prepare(model);
        var data = Standing(type, users, target);
        var view = new T();
        // The view is initialized before it shows progress and rows. The result is kept because
        // the handler below adds the prize to this same screen.
        var screen = Open(view, () =>
        {
            view.Initialize(data);
            view.ShowProgress(AfterOneWin);
            view.ShowLeaderboard(data.TournamentViewData!, type, model, data).Forget();
        });
        // Only the climb to the top ends by itself. Then the prize comes.
        view.OnViewScenarioFinish += () => screen.Add(QuestPrize());
        return screen;
    }

    /// <summary>
    /// Wraps the rows into the data of a board, taking status, rank and score from the player's
    /// row. The event type also serves as the event id, and the round's size is the number of rows.
    /// </summary>
    private static TournamentLeaderboardViewData Standing(string type, List<LeaderboardUserStateData> users, int target)
    {
        var own = users.Find(static user => user.LeaderboardUserId == Own)!;
        var state = new LeaderboardStateData { EventId = type, UsersStates = users };
        return new()
        {
            ViewData = ViewData(type),
            EventType = type,
            UserCurrentStatus = own.Status,
            LeaderboardStateData = state,
            LeaderboardUserStateData = own,
            CurrentLeaderboardUserId = Own,
            CurrentRank = own.Rank,
            CurrentRound = 1,
            PlayedRounds = 1,
            PlayerScore = own.Score,
            TargetPoint = target,
            GrandPrize = 800,
            ShouldShowXButton = true,
            // The player sees a fall between two levels, and then goes on to the next one.
            ShouldShowTapToContinue = own.IsLoser,
            PreLevelLeaderboardToggle = true,
            TournamentViewData = new([new([new LeaderboardEntryData(state, Round(type, 1, users.Count, target))])]),
        };
    }

    /// <summary>
    /// Offers three rounds with targets of 10, 20 and 30. The winner's chest changes its kind with
    /// each round, and its coins are 100 * (round + 2), so 300, 400 and 500.
    /// </summary>
    private static SceneObject Joining(TournamentJoinComponent view, string type) => Open(view, () => view.Initialize(new()
    {
        ViewData = ViewData(type),
        EventType = type,
        CurrentRound = 1,
        GenericProgressViewData = AfterOneWin,
        TargetPoint = type == TournamentLiveOpConst.StreakQuest ? 7 : 10,
        GrandPrizeDisplay = 800,
        Rounds = [.. Enumerable.Range(1, 3).Select(index => Round(type, index, PlayersIn(type), index * 10))],
        RoundRewards =
        [
            .. Enumerable.Range(1, 3).Select(static round => new SettingsRoundRewards
            {
                Index = round,
                Rewards = [new() { Rank = 1, Rewards = ChestOf([ChestType.Red, ChestType.Purple, ChestType.Special], round, 100 * (round + 2)) }],
            }),
        ],
    }));

    /// <summary>
    /// Ten players who have all reached step 7, and the same 800 coins that the boards promise. It
    /// comes without a sky, so that Show can lay it over an open board.
    /// </summary>
    private static SceneObject QuestPrize() => Result(new CrocEndRoundPopup(), [.. Enumerable.Repeat(7L, 10)], ownPlace: 1, Coins(800));

    private static SceneObject Ending(TournamentEndRoundPopup view, long[] scores, int ownPlace, GenericRewardsData? prize) =>
        Screen(DaySky()).Add(Result(view, scores, ownPlace, prize));

    /// <summary>
    /// The place counts from 1 and selects both the player's row and the score. All rows are marked
    /// as winners, whatever their place. The close button appears only when there is no prize to
    /// collect.
    /// </summary>
    private static SceneObject Result(TournamentEndRoundPopup view, long[] scores, int ownPlace, GenericRewardsData? prize) => Start(view, () =>
    {
        var users = scores.Select((score, index) => User(index + 1, score, index == ownPlace - 1)).ToList();
        users.ForEach(static user => user.IsWinner = true);
        view.Initialize(new()
        {
            UserRank = ownPlace,
            UserScore = scores[ownPlace - 1],
            UserHashId = Own,
            UserAvatarId = ownPlace,
            AmountOfUsersInTopPlayers = 10,
            RoundRewards = prize,
            LeaderboardState = new() { UsersStates = users },
            ShouldShowXButton = prize == null,
        });
        view.Display("");
    });

    /// <summary>
    /// Only the tournament explains the multiplier; the other types get no progress data.
    /// </summary>
    private static SceneObject Explaining(TournamentInfoComponent view, string type) => Open(view, () =>
    {
        view.Initialize(new()
        {
            ViewData = ViewData(type),
            EventType = type,
            GenericProgressViewData = type == TournamentLiveOpConst.Tournament ? AfterOneWin : null,
            InfoGrandPrizeAmount = 800,
            LeaderboardSize = PlayersIn(type),
            TargetGoal = 7,
            ClientPayTable = new() { AttemptWin = [new() { Value = 1, Earn = 3 }, new() { Value = 2, Earn = 4 }, new() { Value = 3, Earn = 5 }] },
        });
        view.ShowInfo("");
    });

    /// <summary>An example of the multiplier.</summary>
    private static GenericProgressViewData AfterOneWin => new([[new GenericProgressIdleBarComponentData
    {
        // Four missions with multipliers 1, 2, 3 and 5 at indexes 0 to 3. The last mission index
        // of 1 therefore belongs to the multiplier 2.
        Config = new()
        {
            Missions = [.. ((int[])[1, 2, 3, 5]).Select(static (multiplier, index) =>
                new GenericProgressMission { MissionIndex = index, PointsMultiplier = multiplier })],
        },
        UnclaimedMissions = [],
        IdleMissionBarComponentData = new(1, 0),
        LastMissionIndex = 1,
    }]]);

    /// <summary>
    /// The time left is a fixed 31 hours, so a sample doesn't depend on the clock.
    /// </summary>
    private static TournamentLiveOpViewData ViewData(string type) => new() { Id = type, TimeLeft = new() { Value = TimeSpan.FromHours(31) } };

    /// <summary>
    /// These sizes match the five scores of the race samples and the hundred rows of Ladder.
    /// </summary>
    private static int PlayersIn(string type) => type == TournamentLiveOpConst.Race ? 5 : 100;

    /// <summary>
    /// Prizes are listed for ten ranks even if the round has fewer players, as a race does.
    /// </summary>
    private static TournamentRoundConfigData Round(string type, int index, int size, int target) => new()
    {
        Index = index,
        LeaderboardSize = size,
        TargetPoint = target,
        RoundRewards = [.. Enumerable.Range(1, 10).Select(rank => new RoundWinRewardsData { Rank = rank, Rewards = PrizeIn(type, rank) })],
    };

    /// <summary>
    /// In a race all ranks share the one RacePrize object, and in a streak quest each gets 800
    /// coins. In a tournament the rank decides: the first three chests hold 300, 150 and 100 coins.
    /// </summary>
    private static GenericRewardsData PrizeIn(string type, int rank) => type switch
    {
        TournamentLiveOpConst.Race => RacePrize,
        TournamentLiveOpConst.StreakQuest => Coins(800),
        _ => PrizeOf(rank),
    };

    /// <summary>Chests for the first three, coins for the next two, 15 minutes of unlimited lives for the others.</summary>
    private static GenericRewardsData PrizeOf(int rank) => rank switch
    {
        <= 3 => ChestOf([ChestType.Red, ChestType.Blue, ChestType.Stpatricks], rank, 300 / rank),
        <= 5 => Coins(60),
        _ => new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.LimitlessLife, 900)]),
    };

    /// <param name="number">The position among the kinds, from 1.</param>
    private static GenericRewardsData ChestOf(ChestType[] kinds, int number, int coins) =>
        new([new GenericRewardChestData("chest", $"{kinds[number - 1]}", Coins(coins).Rewards)]);

    /// <summary>The winner of a race gets several rewards.</summary>
    private static readonly GenericRewardsData RacePrize = new([.. Coins(80).Rewards, Booster(1), Booster(4)]);

    /// <summary>
    /// The second argument is the kind within the gift type, and the last one the amount, here a
    /// single booster.
    /// </summary>
    private static GenericRewardData Booster(int kind) => new(GenericRewardData.Basic, kind, (int)GiftType.Booster, 1);

    private static GenericRewardsData Coins(int amount) => new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, amount)]);

    private static SceneObject Open(PopupViewBase view, Action start) => Screen(DaySky()).Add(Start(view, start));

    /// <summary>
    /// For views that aren't popups. Nothing calls ShowAsync for them, so the callback must do all
    /// that is needed.
    /// </summary>
    private static SceneObject Open(SceneObject view, Action start) => Screen(DaySky()).Add(Start(view, start));

    /// <summary>
    /// The callback runs first, so the popup has its data by the time it is shown. If the callback
    /// throws, the popup isn't shown.
    /// </summary>
    private static SceneObject Start(PopupViewBase view, Action start) => Start(view.SceneObject, () =>
    {
        start();
        view.ShowAsync().Forget();
    });

    /// <summary>
    /// The callback isn't run here but handed to WhenShown, on an object that lies next to the view
    /// on the same screen.
    /// </summary>
    private static SceneObject Start(SceneObject view, Action start) => Screen(view).Add(new SceneObject("Opener").With(new WhenShown(start)));

    /// <summary>
    /// Gives all parts of the icon the same data, inactive parts included, and only then lets the
    /// points arrive.
    /// </summary>
    private sealed class IconOpener(TournamentIconView icon, TournamentBadgeViewData data) : Component
    {
        protected override void OnStart()
        {
            icon.IsGathering = true;
            foreach (var part in icon.SceneObject.GetAllInChildren<IIconViewComponent>(includeInactive: true))
                part.Initialize(data);
            // The difference between the 350 points now and the 325 before.
            icon.HandlePointsAccumulation(25).Forget();
        }
    }
}
