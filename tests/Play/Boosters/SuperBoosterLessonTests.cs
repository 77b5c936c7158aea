/*
 * Plays through the texts and popups that teach the super booster, from the first lesson in the
 * lobby to the first level with a faster hole. Each test starts in a lobby opened by the
 * constructor at progress 20, and taps what a player would see. Tests that need a free lobby call
 * ReadAndClose first, since the lesson lies over it. What has been shown is remembered in
 * PlayerPrefs, so the order of lessons and visits matters.
 */
using Core.Signal;
using Data.DataBaseNS;
using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Nelvora.Game.Tests.LevelScreens;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Tests.Boosters;

public sealed class SuperBoosterLessonTests : IDisposable
{
    private const string GoOn = "Tap to go on", ItIsCharged = "Every win charges it.", ItWorks = "The hole is faster now!";

    private readonly WholeGame _game = new(static () => PlayerData.Progress = 20) { MeetsSuperBooster = true };

    public SuperBoosterLessonTests() => _game.OpenLobby();

    private static SuperBoosterHandler Booster => NelvoApplication.RootContainer.Resolve<SuperboosterService>().Handler;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheSuperBoosterIsExplainedOnce()
    {
        _game.Until(() => Says(ItIsCharged));
        // While the lesson is open, the tap must not get through to the button that starts the
        // level.
        Assert.False(_game.Finger.TryTap("Play"));
        _game.Finger.Tap(GoOn);
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Bigger start"));
        _game.Host.Run(1);
        Assert.False(Says(ItIsCharged));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void TwoTapsOnTheBadgeOpenOneExplanation()
    {
        ReadAndClose();
        var lobby = NelvoApplication.RootContainer.ResolveAll<ILobbyActionSource>().OfType<SuperBoosterAssetService>().Single();
        lobby.QueueFeaturePopup();
        lobby.QueueFeaturePopup();
        _game.Host.Run(2);
        _game.Finger.Tap("close");
        _game.Host.Run(2);
        // One close was enough. If the second request had queued a popup of its own, its close
        // button would be found here.
        Assert.False(_game.Finger.TryTap("close"));
    }

    /// <summary>The backend chooses the levels by this number, and is asked for them at that moment.</summary>
    [Fact]
    public void HowManyWinsItTakesIsKnownOnceThePlayerIs()
    {
        // Frames are needed so that requests to the backend can end. Otherwise the test runner would wait for them.
        _game.Host.Run(0.1f);
        var usual = Booster.GetLevelToActivate();
        // Saves a number that differs from the usual one, so that the next start shows which of
        // the two is used. If the usual number is 3, the record says 8, and reading 8 when the
        // signal comes would mean that the old record still counted.
        Booster.Record.LevelsToActivate = usual + 5;
        Booster.Save();
        _game.End();
        var known = 0;
        var signals = new Listeners();
        // The number is read inside the handler, as reading it after OpenLobby would also accept a
        // value that arrives later. If the signal doesn't come, it stays 0.
        signals.Listen<OnAuthenticationFinishedSignal>(() => { known = Booster.GetLevelToActivate(); });
        _game.OpenLobby();
        signals.End();
        Assert.Equal(usual, known);
    }

    [Fact]
    public void ATapClosesThePopupOfTheWonSuperBooster()
    {
        ReadAndClose();
        var popup = _game.Host.Finish(NelvoApplication.RootContainer.Resolve<IPopupService>().ShowAsync(
            new AddressableAsset(SuperBoosterFeatureActivatedPopup.Address), new SuperBoosterActivationPopupData()));
        _game.Host.Run(2);
        _game.Finger.Tap("Continue");
        _game.Host.Run(2);
        Assert.True(popup!.IsClosed);
    }

    [Fact]
    public void ThatItWorksIsToldFirst_AndTheIntroductionComesOnALaterVisit()
    {
        ReadAndClose();
        // As if there had been no time for the introduction.
        PlayerPrefs.Current.Delete(SuperBoosterConsts.FeaturePopupShownKey);
        for (var win = 0; win < 3; win++)
            Booster.OnLevelResult(LevelResultKind.Win);
        var lobby = NelvoApplication.RootContainer.ResolveAll<ILobbyActionSource>().OfType<SuperBoosterAssetService>().Single();
        // Runs the action directly instead of waiting for the lobby to choose it. Single demands
        // that a return to the lobby offers exactly one such action.
        lobby.GetActions(RequestFrom.ReturnToLobby, priority: 40).OfType<SuperBoosterShowPopupAction>().Single().Run();
        _game.Until(() => Says("It’s charged! Now the hole is faster."));
        // The key was deleted above and must still be missing: telling that the booster works
        // doesn't count as the introduction, which therefore remains for a later visit.
        Assert.False(PlayerPrefs.Current.Has(SuperBoosterConsts.FeaturePopupShownKey));
    }

    [Fact]
    public void OnlyTheFirstFastLevelSaysWhatIsNew()
    {
        for (var win = 0; win < 3; win++)
            Booster.OnLevelResult(LevelResultKind.Win);
        // Goes through whatever popups come, for at most 20 rounds of a second each. The assertion
        // after the loop tells whether the text came or the rounds ran out.
        for (var i = 0; i < 20 && !Says(ItWorks); i++)
        {
            // The first button that can be tapped ends the chain, so a round makes one tap at
            // most. Play comes last, when no lesson or popup wants an answer.
            _ = _game.Finger.TryTap(GoOn) || _game.Finger.TryTap("Continue") || _game.Finger.TryTap("Play");
            _game.Host.Run(1);
        }
        Assert.True(Says(ItWorks));
        _game.ReadLessons();
        // Starts the same level again in the same state of the game, after the lessons were read,
        // so a repeated text could only come from the lesson not being remembered.
        LevelManager.Instance!.LevelRestart(new LevelEntranceDetails(GameStateManager.Instance!.GetGameState()));
        _game.Host.Run(3);
        Assert.False(Says(ItWorks));
        Assert.Empty(_game.Errors);
    }

    private void ReadAndClose()
    {
        _game.Until(() => Says(ItIsCharged));
        _game.Host.Run(1);
        _game.Finger.Tap(GoOn);
        _game.Host.Run(1);
        _game.Finger.Tap("close");
        _game.Host.Run(1);
    }

    /// <summary>
    /// Compares only the beginning, so a text may go on after the given words.
    /// </summary>
    private bool Says(string words) => _game.Finger.Texts().Any(text => text.StartsWith(words, StringComparison.Ordinal));
}
