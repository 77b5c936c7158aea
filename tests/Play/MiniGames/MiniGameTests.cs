/*
 * Plays the digging minigame through a whole running game: a live-ops answer is pushed in as a
 * signal, levels are won by signal, and the icon and popup are tapped by their texts. Begin builds
 * the answer, WinLevel earns spades, and OpenPopup and Dig spend them. The tests then look at the
 * coins, the stored state of the event and whether it is still active. Each test has its own
 * EventGame, which runs only when it is told to, so steps are followed by a run or a wait.
 */
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using DeviceClock = Core.DeviceClock;

namespace Nelvora.Game.Tests.MiniGames;

/// <summary>Levels give spades. The two stages of the game need two and three holes.</summary>
public sealed class MiniGameTests : IDisposable
{
    private readonly EventGame _events;

    public MiniGameTests()
    {
        // The parts, the assembly of DiggingGame and its templates are registered before the
        // EventGame is created, so that its installer and popup can be found when the game starts.
        Nelvora.Game.StartUp.GameParts.MakeKnown();
        ReflectionUtility.Register(typeof(DiggingGame).Assembly);
        Templates.Scan(typeof(DiggingGame).Assembly);
        _events = new EventGame();
    }

    public void Dispose() => _events.Dispose();

    [Fact]
    public void StagesPayOnce_WhetherClaimedOrLeftBehind()
    {
        // The balance is compared with its value at the start, so the test doesn't depend on how
        // many coins a new player has.
        var coins = PlayerData.Coin;
        Begin(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeMilliseconds());
        _events.Until(() => _events.Finger.Sees(DiggingIcon.Address));
        WinLevel();
        WinLevel();
        // Two wins at 3 spades each. Two holes then finish stage 0, whose goal is 2, and leave the
        // 4 spades expected below.
        OpenPopup("6 spades");
        Dig(2);
        _events.Finger.Tap("Bye");
        OpenPopup("4 spades");
        _events.Finger.Tap("Take 0");
        // The second tap sends the same claim again. The exact comparison below allows only one
        // payment of 100.
        _events.Finger.Tap("Take 0");
        _events.Game.Host.Run(1);
        Assert.Equal(coins + 100, PlayerData.Coin);

        // Three of the 4 spades finish stage 1. It is deliberately not taken in the popup, so its
        // reward has to come when the game ends.
        Dig(3);
        _events.Finger.Tap("Bye");
        _events.Until(() => _events.Finger.Sees("Continue"));
        // The closed popup may still report that its last prize was seen.
        SignalBus.Get<MiniGameStageClaimClickedSignal>().Invoke("digging_1", new(null, 1, default));
        _events.Tap("Continue");
        // The 300 are 100 for the stage that was claimed and 200 for the one left behind. If the
        // late signal above paid as well, the sum would be 500.
        _events.Until(() => PlayerData.Coin == coins + 300 && !_events.Finger.Sees(DiggingIcon.Address));
    }

    [Fact]
    public void AStageThatTheBackendMakesEasierIsCompleteAtOnce()
    {
        var now = new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeMilliseconds();
        Begin(now);
        _events.Until(() => _events.Finger.Sees(DiggingIcon.Address));
        WinLevel();
        OpenPopup("3 spades");
        Dig(1);
        _events.Finger.Tap("Bye");
        // The id and the times stay the same and only the first goal falls from 2 to 1, which the
        // hole dug before already meets. The 2 spades show that the amount from before the change
        // is kept: 3 earned, 1 used.
        Begin(now, firstGoal: 1);
        OpenPopup("2 spades");
        Assert.Contains("Take 0", _events.Finger.Texts());
    }

    [Fact]
    public void AMinigameDoesntOpenOverALevelThatHasJustBegun()
    {
        var (sequencer, signals) = (_events.Get<IActionSequencerService>(), new Listeners());
        var hasOpened = false;
        Begin(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeMilliseconds());
        _events.Until(() => _events.Finger.Sees(DiggingIcon.Address));
        _events.Game.Host.Run(1);
        // DiggingPopup sends this signal while it is being initialized, so the lobby's actions are
        // cancelled in the middle of the opening, as a level that begins at that moment would do.
        signals.Listen<MiniGamePopupShownSignal>((MiniGamePopupShownPayload _) =>
        {
            hasOpened = true;
            sequencer.CancelActionsInSequence(SequenceKind.Lobby);
        }, "digging_1");
        _events.Tap(DiggingIcon.Address);
        _events.Until(() => hasOpened);
        // The listener ends before the game runs on, so that it can't cancel anything after the
        // moment under test.
        signals.End();
        _events.Game.Host.Run(1);
        Assert.False(_events.Finger.Sees("Dig"));
        // The cancellation must take away the popup but leave the lobby's sequence in use.
        Assert.True(sequencer.IsActive(SequenceKind.Lobby));
    }

    /// <summary>Otherwise its first levels, and the rest of the game before it, would count for it too early.</summary>
    [Fact]
    public void AMinigameAnnouncedEarlyWaitsForItsTime()
    {
        // The same announcement comes twice, since a repeated list must not start the event early
        // either.
        for (var list = 0; list < 2; list++)
        {
            Begin(new DateTimeOffset(DeviceClock.UtcNow.AddHours(1)).ToUnixTimeMilliseconds());
            _events.Game.Host.Run(1);
        }
        Assert.Null(_events.Get<MiniGamesBalanceData>().GetState("digging_1"));
        // Begin puts the start 1000 ms before the time it is given, so the event is due 59 minutes
        // and 59 seconds after the announcement, and a whole hour is enough.
        _events.LetPass(TimeSpan.FromHours(1));
        _events.Until(() => _events.Finger.Sees(DiggingIcon.Address));
    }

    /// <summary>Nobody should enter a game that can't be opened.</summary>
    [Fact]
    public void AGameWhosePicturesCantBeFetchedDoesntBegin()
    {
        Begin(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeMilliseconds(), """[{"name":"popup","url":"http://127.0.0.1:9/gone"}]""");
        _events.Until(() => !_events.Get<ILiveOpsService>().IsEventActive("digging_1"));
        // A missing state means that the game was never entered, as opposed to entered and then
        // ended.
        Assert.Null(_events.Get<MiniGamesBalanceData>().GetState("digging_1"));
    }

    [Fact]
    public void AGameWhoseIconCantBeShownEnds()
    {
        Begin(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeMilliseconds(), kind: "hidden");
        // Unlike a game without its pictures, this one does begin. Waiting for its state first
        // keeps the next wait from being satisfied before the event has started.
        _events.Until(() => _events.Get<MiniGamesBalanceData>().GetState("digging_1") != null);
        _events.Until(() => !_events.Get<ILiveOpsService>().IsEventActive("digging_1"));
    }

    /// <summary>
    /// Stands in for playing a level. The config in Begin pays 3 spades for it.
    /// </summary>
    private static void WinLevel() => BaseData.SaveTogether(static () => SignalBus.Get<PreLevelWinSignal>().Invoke(4, 5, LevelDifficulty.Normal));

    private void OpenPopup(string spades)
    {
        _events.Tap(DiggingIcon.Address);
        // The wait is also the check of the amount: a popup with another number of spades never
        // shows this text.
        _events.Until(() => _events.Finger.Sees(spades));
    }

    private void Dig(int times)
    {
        for (var i = 0; i < times; i++)
        {
            _events.Tap("Dig");
            // Half a second passes after each tap, so that one hole is dealt with before the next
            // is dug.
            _events.Game.Host.Run(0.5f);
        }
    }

    /// <summary>
    /// Takes the time in Unix milliseconds; the event runs from one second before it to a day
    /// (86,400,000 ms) after it. The pictures are put into the JSON as they are, so they must be a
    /// valid JSON array.
    /// </summary>
    private static void Begin(long now, string pictures = """[{"name":"popup"},{"name":"icon"}]""", int firstGoal = 2, string kind = "digging") =>
        SignalBus.Get<PushedLiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(new LiveOpsResponse
        {
            events =
            [
                new LiveOpResponse
                {
                    // With four dollar signs, only four braces in a row begin or end an inserted
                    // value, and shorter runs are plain JSON. Of the five braces after the
                    // pictures, four end the value and the fifth closes "theme".
                    eventId = "digging_1", eventType = "mini_game",
                    data = JObject.Parse($$$$"""
                    {"eventType":"mini_game","eventSubType":"{{{{kind}}}}","eventId":"digging_1","status":"ACTIVE","startDate":{{{{now - 1000}}}},"endDate":{{{{now + 86_400_000}}}},
                     "settings":{"rewardExpirationDays":1},"theme":{"clientAssets":{{{{pictures}}}}},
                     "config":{"miniGameConfig":{},"generalSettings":{"currencyType":"spade","currencyPerLevel":[{"from":1,"regularLevel":3}],"stages":[
                        {"index":0,"goal":{{{{firstGoal}}}},"rewards":[{"type":"basic","rewardType":0,"subType":4,"amount":100}]},
                        {"index":1,"goal":3,"rewards":[{"type":"basic","rewardType":0,"subType":4,"amount":200}]}]}}}
                    """),
                },
            ],
        });
}
