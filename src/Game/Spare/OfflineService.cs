/*
 * Settles a wait for login: success enters online mode only if that mode is still pending, and
 * otherwise changes nothing.
 */
namespace Quillfen.Nelvora.OfflineMode;

public partial class OfflineService
{
    public void TriggerOfflineModeFromVerification() => OnLoginFailure();

    public void OnLoginSuccess()
    {
        if (_pendingMode != GameplayMode.Online)
            return;
        StopWaiting();
        EnterOnline();
    }

    public void CancelOnlineTransition() => StopWaiting();
}
