/*
 * Switches between lobby and level without closing a curtain. EnterLevel does everything in one
 * call, with no wait between initializing the level and starting it. ReturnToLobby works in two
 * halves with a pause between them, during which input is blocked. Its steps run through DoAll, so
 * one that throws is logged and the rest still run.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Levels;
using Nelvora.Core;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Switches in place. Only used if <c>should_skip_curtain</c> is true.</summary>
public sealed class EnvironmentGameStateChangerImmediate(
    EnvironmentGameStateChangerParams services, IContentBlockService contentBlockService, IConfigDefaultsService configDefaults)
    : EnvironmentGameStateChanger(services)
{
    private const float UsualDelay = 0.4f;

    public override void EnterLevel(LevelEntranceDetails details)
    {
        // Of this call and the one with true below, only the one that matches the curtain's
        // setting closes anything.
        CloseScreens(isCovered: false);
        DeactivateLobby();
        LoadUIState();
        // Sent although no curtain closes: the changer with a curtain sends it at the same point,
        // after LoadUIState, so listeners work with either.
        SignalBus.Get<EnterLevelCurtainShownSignal>().Invoke();
        CloseScreens(isCovered: true);
        try
        {
            LevelManager.Instance!.LevelInitialize(details);
            LevelManager.Instance.LevelStart(details);
        }
        catch (Exception error)
        {
            LeaveFailedEntry(error);
            // Leaves before success is recorded, the banner shown or the level announced, since
            // the level has been abandoned.
            return;
        }
        Services.SnapshotTasks.TrySetSnapshotPlayedSuccess();
        Services.Ads.ShowBanner();
        Services.ActionSequencer.ChangeSequenceKind(SequenceKind.Level);
        SignalBus.Get<OnLevelShownSignal>().Invoke();
    }

    public override async Task ReturnToLobby(ScreenArguments arguments, GameState lastGameState, LevelState levelState)
    {
        DoAll(
            ReturnToLobbyPrepareUi,
            static () => CloseScreens(isCovered: false),
            ReturnToLobbyPrepareMusic,
            Services.Ads.HideBanner,
            static () => CloseScreens(isCovered: true),
            Screens.curtain.BlockInput,
            () => contentBlockService.TryQuitEGT(),
            () => OpenLobby(lastGameState));
        await Wait.Seconds(configDefaults.GetClientDefault("lobby_return_promotion_show_delay", UsualDelay));
        // Input is given back last, after the return sequence was started, and even if a step
        // before it throws.
        DoAll(
            () => Services.LobbyReturnActions.PlayTheSequence(arguments, levelState),
            () => Services.ActionSequencer.ChangeSequenceKind(SequenceKind.Lobby),
            () => NotifyOfReturn(lastGameState),
            Screens.curtain.DontBlockInput);
    }
}
