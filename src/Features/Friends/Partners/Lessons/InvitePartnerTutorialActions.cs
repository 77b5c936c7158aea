using Modules.InvitePartner.Tutorial.Signals;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using UI.ScreenNS;

namespace Modules.InvitePartner.Tutorial.Actions;

/// <summary>Shows one part of the lessons. However it ends, the lobby goes on.</summary>
public abstract class InvitePartnerTutorialStepAction(IAsset stepAsset, int priority, string eventId) : LiveOpGameAction(eventId, priority)
{
    private IInvitePartnerInputLockController _inputLock = null!;

    protected Listeners Steps { get; } = new();

    [Inject]
    public void Inject(IInvitePartnerInputLockController inputLock) => _inputLock = inputLock;

    public override void Run()
    {
        base.Run();
        _inputLock.Lock();
        Show();
    }

    public override void OnInterrupted()
    {
        Leave();
        SignalBus.Get<InvitePartnerTutorialCancelledSignal>().Invoke();
        Complete();
    }

    protected abstract void Show();

    protected virtual void Leave() => Steps.End();

    protected void ShowCanvas() => SignalBus.Get<TriggerInvitePartnerTutorialCanvasSignal>().Invoke(stepAsset);

    protected void End()
    {
        Leave();
        Complete();
    }
}

/// <summary>Leads to the menu. The lobby stays on its page.</summary>
public sealed class InvitePartnerLobbyTutorialStepAction(IAsset stepAsset, int priority, string eventId)
    : InvitePartnerTutorialStepAction(stepAsset, priority, eventId)
{
    protected override void Show()
    {
        Steps.Listen<InvitePartnerLobbyTutorialCompletedSignal>(End);
        ShowCanvas();
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(false);
    }

    protected override void Leave()
    {
        base.Leave();
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(true);
    }
}

/// <summary>Leads from the menu to the partners.</summary>
public sealed class InvitePartnerMenuTutorialStepAction(IAsset stepAsset, int priority, string eventId)
    : InvitePartnerTutorialStepAction(stepAsset, priority, eventId)
{
    protected override void Show()
    {
        Steps.Listen<InvitePartnerMenuTutorialCompletedSignal>(End);
        ShowCanvas();
    }
}

/// <summary>
/// Shows the part above the popup, as soon as that is open. It must not wait in the lobby's queue, since the popup itself comes through it.
/// </summary>
public sealed class InvitePartnerPopUpTutorialStepAction(IAsset stepAsset, int priority, string eventId)
    : InvitePartnerTutorialStepAction(stepAsset, priority, eventId)
{
    private InvitePartnerProvider _provider = null!;

    [Inject]
    public void Inject(InvitePartnerProvider provider) => _provider = provider;

    protected override void Show()
    {
        if (_provider.IsPopupOpen)
            ShowCanvas();
        else
            Steps.Listen<InvitePartnerPopUpOpenedSignal>(OnPopupOpened);
        Complete();
    }

    private void OnPopupOpened()
    {
        Leave();
        ShowCanvas();
    }
}
