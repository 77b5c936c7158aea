using Nelvora.Core.Signals;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>Shows one step of a small game's tutorial and waits until it was done. Without a step or a canvas there is nothing to wait for.</summary>
public abstract class ShowStepGameAction<TShown>(int priority, string tutorialStep, IAsset? tutorialAsset) : GameAction(priority)
    where TShown : Signal, new()
{
    private readonly Listeners _signals = new();

    public override bool ShouldBlockFlow => true;

    public override void Run()
    {
        base.Run();
        if (string.IsNullOrEmpty(tutorialStep) || tutorialAsset == null)
        {
            Complete();
            return;
        }
        _signals.Listen<TShown>(OnStepComplete);
        Show(tutorialStep, tutorialAsset);
    }

    public override void Dispose() => _signals.End();

    protected abstract void Show(string step, IAsset asset);

    protected virtual void OnStepComplete() => Complete();
}
