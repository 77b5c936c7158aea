using Core.Signal;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>Shows one step of a small game's tutorial and waits until it was done. Without a step or a canvas there is nothing to wait for.</summary>
public abstract class ShowStepGameAction<TShown>(int priority, string tutorialStep, IAsset? tutorialAsset, string eventId) : GameAction(priority)
    where TShown : Signal, new()
{
    private readonly Listeners _signals = new();

    public string EventId => eventId;

    public override void Run()
    {
        base.Run();
        if (string.IsNullOrEmpty(tutorialStep) || tutorialAsset == null)
        {
            Complete();
            return;
        }
        _signals.Listen<TShown>(OnStepComplete);
        // The canvas may close before the step is done, as when its icon disappears. The lobby must not wait forever.
        _signals.Listen<LobbyTutorialCompletedSignal>((string id) =>
        {
            if (id == eventId)
                OnStepComplete();
        });
        _signals.Listen<AbortTutorialSignal>(OnStepComplete, eventId);
        Show(tutorialStep, tutorialAsset);
    }

    public override void OnInterrupted() => OnStepComplete();
    public override void Dispose() => _signals.End();

    protected abstract void Show(string step, IAsset asset);

    protected virtual void OnStepComplete() => Complete();
}
