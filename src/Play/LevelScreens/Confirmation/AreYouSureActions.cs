/*
 * Carries out what the player chose when asked whether to give a level up. Choices to play on go
 * to the revive service and, if it succeeds, send the revive signal. Quitting and failing first
 * give the level up, then let the events between levels queue, then plan what follows, and finally
 * close the popup and announce the end of the level. The popup itself is reached only through
 * signals.
 */
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using UI.ScreenNS.SettingsNs;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The actions of the question's buttons.</summary>
public interface IAreYouSureActions
{
    void OutOfSpacePlayOn();
    void OutOfSpaceAdsShown();
    void OutOfTimePlayOn();
    void OutOfTimeAdsShown();
    void BombPlayOn();
    void BombAdsShown();
    void FreeBomb();
    void QuitLevel();

    /// <summary>The level is lost; the player may try it again.</summary>
    void FailLevel();
    void Continue();
}

public sealed class AreYouSureActions(
    IAreYouSureReviveService reviveService, IConfigDefaultsService toggles, SettingsPopupNameResolver settingsName,
    IActionSequencerService actionSequencer, IBetweenLevelsEventsProvider betweenLevelsEvents,
    IHoleGameDataModel holeGame, IGameStateManager gameStates, ShowPreLevelPopupCommand showPreLevelPopup)
    : IAreYouSureActions
{
    /// <summary>
    /// The reason says what ended the level, and the spend reason says what the payment is booked
    /// as.
    /// </summary>
    public void OutOfSpacePlayOn() => PlayOn(AreYouSureReason.OutOfSpace, InventorySpendReason.PlayOn);
    public void OutOfTimePlayOn() => PlayOn(AreYouSureReason.OutOfTime, InventorySpendReason.MoreTime);

    public void OutOfSpaceAdsShown()
    {
        reviveService.UseRewardedAdPlayOn();
        Revived();
    }

    /// <summary>
    /// Unlike the other rewarded videos, this one adds the time and closes the popup directly,
    /// without the revive signal.
    /// </summary>
    public void OutOfTimeAdsShown()
    {
        reviveService.PerformAddTime(playOn: false);
        Close();
    }

    public void BombPlayOn()
    {
        // If the undo doesn't go through, no signal is sent and the question stays open.
        if (reviveService.PerformBombUndo())
            Revived();
    }

    public void BombAdsShown()
    {
        reviveService.PerformFreeBombUndo();
        Revived();
    }

    public void FreeBomb()
    {
        reviveService.PerformFreeBombUndo();
        Revived();
        // The free bomb is marked as used only after the undo has been performed.
        holeGame.UseFreeBomb();
    }

    public void QuitLevel()
    {
        // Comes first, because it takes the life and cancels the level before anything is offered
        // or shown.
        new QuitLevelCommand().Execute();
        // The events are asked for in either case, also when the toggle below is off. The offer
        // gets the next number after theirs: if ShowEvent returns 4, it is queued with 5.
        var priority = betweenLevelsEvents.ShowEvent("areYouSure") + 1;
        CloseSettings();
        // With the toggle on, the level is offered again through the queue. Otherwise the player
        // goes to the lobby at once, after the advertisement configured for this button.
        if (toggles.GetToggle("are_you_sure_show_pre_booster_popup_on_quit_350"))
            actionSequencer.AddAction(
                SequenceKind.Level, new OpenPreBoosterOnQuitAction(priority, () => OfferLevel(ButtonLocation.AreYouSureScreenQuitButton)));
        else
            new ReturnToLobbyCommand(ButtonLocation.AreYouSureScreenQuitButton, LevelState.LevelCancelled).Execute();
        Close();
        SignalBus.Get<LevelConcludedSignal>().Invoke();
    }

    public void FailLevel()
    {
        new QuitLevelCommand().Execute();
        // Same numbering as when quitting, but the offer here depends on no toggle.
        var priority = betweenLevelsEvents.ShowEvent("restart") + 1;
        actionSequencer.AddAction(
            SequenceKind.Level, new OpenPreBoosterOnFailLevelAction(priority, () => OfferLevel(ButtonLocation.FailScreenRestartButton)));
        // The advertisement is asked for in the same Level sequence as the offer.
        SignalBus.Get<ShowInterstitialAdSignal>().Invoke(InterstitialAdTrigger.LevelFail, SequenceKind.Level);
        Close();
        SignalBus.Get<LevelConcludedSignal>().Invoke();
    }

    /// <summary>
    /// Does nothing: neither a revive nor a close signal is sent.
    /// </summary>
    public void Continue() { }

    private static void Revived() => SignalBus.Get<AreYouSureReviveSignal>().Invoke();
    private static void Close() => SignalBus.Get<AreYouSureClosePopupSignal>().Invoke();

    private void PlayOn(AreYouSureReason reason, InventorySpendReason spendReason)
    {
        // A revive that can't be used, such as one that isn't paid, sends no signal.
        if (reviveService.TryUseRevive(reason, spendReason))
            Revived();
    }

    private void CloseSettings()
    {
        // The name comes from a resolver, so it is asked for instead of being a constant. Without
        // a screen manager there is nothing to close.
        if (UIContainer.Instance?.screenManager is { } screens && screens.IsScreenActive(settingsName.GetName()))
            screens.CloseScreen(settingsName.GetName());
    }

    /// <summary>
    /// Runs when the queued action is reached, so the game state is read at that time and not when
    /// the button was pressed. It serves both as the state to open and as the current one.
    /// </summary>
    private void OfferLevel(ButtonLocation buttonLocation) =>
        showPreLevelPopup.ExecuteAsync(gameStates.GameState, buttonLocation, isFromContinue: false, gameStates.GameState).Forget();
}

/// <summary>Offers the level once more when everything that comes between has been shown.</summary>
public sealed class OpenPreBoosterOnQuitAction(int priority, Action? action) : RunCallbackGameAction(priority, action);
/// <summary>
/// A type of its own, although it behaves like the one above, so that the queue's entries can be
/// told apart.
/// </summary>
public sealed class OpenPreBoosterOnFailLevelAction(int priority, Action? action) : RunCallbackGameAction(priority, action);
