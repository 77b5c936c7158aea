using Quillfen.Nelvora.InvitePartner.Runtime;
using Quillfen.Nelvora.UI.Runtime;

namespace Modules.InvitePartner.Tutorial;

public interface IInvitePartnerInputLockController
{
    void Unlock();

    /// <summary>Blocks all taps until the next step. If that never comes, the lock ends by itself.</summary>
    void Lock();
}

/// <summary>Blocks taps between two steps.</summary>
public sealed class InvitePartnerInputLockController(IUIContainerService screens) : IInvitePartnerInputLockController
{
    private int _locks;
    private bool _isLock;

    public void Lock()
    {
        if (_isLock)
            return;
        _isLock = true;
        screens.BlockInput();
        ReleaseLater(++_locks).Forget();
    }

    public void Unlock()
    {
        if (!_isLock)
            return;
        _isLock = false;
        screens.DontBlockInput();
    }

    /// <summary>Releases only the lock with which it began.</summary>
    private async Task ReleaseLater(int number)
    {
        await Wait.Seconds(InvitePartnerConstants.InvitePartnerInputLockTimeout);
        if (number == _locks)
            Unlock();
    }
}
