using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using UI.ScreenNS;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;

/// <summary>Invites to the game. Until the player has answered, the lobby stays on its page.</summary>
public sealed class SaveThePiggyTutorialStep1Action(IPopupService popups) : GameAction(0)
{
    private readonly Listeners _signals = new();
    private readonly Turn _popup = new();

    public override void Run()
    {
        base.Run();
        Show().Forget();
    }

    public override void OnInterrupted()
    {
        _popup.End();
        FreeLobby();
    }

    private async Task Show()
    {
        _signals.Listen<SaveThePiggyTutorialStepCompletedSignal>((int _) => End());
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(false);
        var token = _popup.Begin();
        // If the popup can't be shown, the player can't answer it either.
        if (await popups.ShowAsync(new AddressableAsset(SaveThePiggyTutorialFlowController.Step1), new SaveThePiggyTutorialPopupData(), token) == null
            && !token.IsCancellationRequested)
            End();
    }

    private void End()
    {
        FreeLobby();
        Complete();
    }

    private void FreeLobby()
    {
        _signals.End();
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(true);
    }
}
