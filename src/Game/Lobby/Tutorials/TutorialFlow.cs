/*
 * Decides whether a feature's tutorial may be shown and starts it, either at once or as an action
 * that waits in the sequencer. The feature's service answers whether a tutorial id is due, and the
 * controller adds the offline check and looks up the canvas. Tutorials that come as an asset skip
 * that lookup and are loaded through a handler of their own. Both ways end in a TutorialWrapper:
 * the direct one starts it and returns, while the queued one holds its turn until the wrapper has
 * ended.
 */
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Lobby.Tutorials;

/// <summary>A feature's own rules: which of its tutorials is due, and what was seen.</summary>
public interface ITutorialFlowService
{
    bool IsSupportedInOfflineMode { get; }
    bool IsTutorialActive(string tutorialId);
    void SaveTutorialAsShown(string tutorialId);
    string[]? GetTutorialIdList();
}

public abstract class TutorialFlowService : ITutorialFlowService
{
    public virtual bool IsSupportedInOfflineMode => false;
    public abstract bool IsTutorialActive(string tutorialId);
    /// <summary>
    /// Uses the tutorial id itself as the key, so a subclass that keeps this must look under the
    /// same key in IsTutorialActive.
    /// </summary>
    public virtual void SaveTutorialAsShown(string tutorialId) => LegacyKeyValueStore.SetInt(tutorialId, 1);
    public abstract string[]? GetTutorialIdList();
}

/// <summary>Shows a feature's tutorials, at once or in their turn. Everything answers whether there is one to show.</summary>
public class TutorialFlowController<T>(
    T tutorialFlowService, TutorialAssetMapService tutorialAssetMapService, IActionSequencerService actionSequencerService, ILogger logger,
    IGameStateManager gameStateManager, IOfflineService offlineService, IAssetManager assetManager) where T : class, ITutorialFlowService
{
    private const int DefaultPriority = 10000;

    /// <summary>
    /// Read anew at each call, and every state other than the lobby counts as a level.
    /// </summary>
    public SequenceKind SequenceKind => gameStateManager.GameState == GameState.LOBBY ? SequenceKind.Lobby : SequenceKind.Level;

    public bool TryTriggerTutorialAction(IAsset? tutorialAssetOTA)
    {
        // Without an id there is nothing to check or to save, so only a missing asset is refused.
        if (tutorialAssetOTA == null)
            return false;
        AddTutorialActionToSequence(new TutorialAssetHandlerOTA(assetManager, tutorialAssetOTA), tutorialId: null, canvas: null, DefaultPriority);
        return true;
    }

    public bool TryTriggerTutorialAction(string? tutorialId, int priority)
    {
        // The check comes first: it refuses null and empty ids, which makes the lookup valid, and
        // a missing template is logged only for a tutorial that is due.
        if (!CheckTutorialAvailability(tutorialId) || !TryGetTutorialCanvasRef(tutorialId!, out var canvas))
            return false;
        AddTutorialActionToSequence(new TutorialAssetHandlerStatic(), tutorialId, canvas, priority);
        return true;
    }

    public bool TryTriggerTutorial(IAsset? tutorialAssetOTA, string? tutorialId)
    {
        if (tutorialAssetOTA == null || !CheckTutorialAvailability(tutorialId))
            return false;
        AddTutorialWrapperAndShow(new TutorialAssetHandlerOTA(assetManager, tutorialAssetOTA), tutorialId, canvas: null);
        return true;
    }

    /// <summary>A template of another name can serve several tutorials.</summary>
    public bool TryTriggerTutorial(string? tutorialId, string? templateId = null)
    {
        // The template id chooses only the canvas. With tutorial "a" and template "b", "a" is
        // checked and later saved, while the canvas of "b" is shown.
        if (!CheckTutorialAvailability(tutorialId) || !TryGetTutorialCanvasRef(templateId ?? tutorialId!, out var canvas))
            return false;
        AddTutorialWrapperAndShow(new TutorialAssetHandlerStatic(), tutorialId, canvas);
        return true;
    }

    private bool CheckTutorialAvailability(string? tutorialId) =>
        (tutorialFlowService.IsSupportedInOfflineMode || !offlineService.IsOffline)
        && !string.IsNullOrEmpty(tutorialId) && tutorialFlowService.IsTutorialActive(tutorialId);

    private bool TryGetTutorialCanvasRef(string id, out string? canvas)
    {
        canvas = tutorialAssetMapService.GetTutorialCanvasRef(id);
        if (canvas == null)
            logger.Error($"There is no tutorial template with the id {id}", "Tutorial");
        return canvas != null;
    }

    private void AddTutorialActionToSequence(ITutorialAssetHandler handler, string? tutorialId, string? canvas, int priority) =>
        // This tutorial explains what the player has just opened, so it may also open over the lobby.
        actionSequencerService.AddAction(
            SequenceKind | SequenceKind.Level, new TutorialTriggerAction(priority, tutorialId, canvas, tutorialFlowService, handler));

    /// <summary>
    /// Nobody waits for the wrapper, so true means that the tutorial was started, not that its
    /// canvas has loaded.
    /// </summary>
    private void AddTutorialWrapperAndShow(ITutorialAssetHandler handler, string? tutorialId, string? canvas) =>
        new TutorialWrapper(tutorialFlowService, canvas, tutorialId, handler).ShowTutorialView().Forget();
}

/// <summary>Shows a tutorial in its turn. It always ends, also when there was nothing to show or the tutorial was aborted.</summary>
public sealed class TutorialTriggerAction(
    int priority, string? tutorialId, string? lobbyTutorialCanvasRef,
    ITutorialFlowService tutorialService, ITutorialAssetHandler tutorialAssetHandler)
    : GameAction(priority)
{
    public override void Run() => RunToTheEnd(Show);

    private async Task Show()
    {
        // Created only when the turn comes, so an AbortTutorialSignal sent while the action still
        // waits doesn't reach it.
        var tutorial = new TutorialWrapper(tutorialService, lobbyTutorialCanvasRef, tutorialId, tutorialAssetHandler);
        // This returns once the canvas is shown; without waiting for Ended too, the next action
        // would start over an open tutorial.
        await tutorial.ShowTutorialView();
        await tutorial.Ended;
    }
}
