/*
 * Keeps one flag, IsOffline, and derives the other answers from it; a failed login sets it, and
 * nothing in the class clears it.
 */
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Network;

/// <summary>Connected, until a test says otherwise.</summary>
public sealed class AlwaysOnline : IOfflineService
{
    public bool IsEnable => IsOffline;
    public GameplayMode CurrentMode => IsOffline ? GameplayMode.Offline : GameplayMode.Online;
    public bool IsOffline { get; set; }
    public bool IsOnline => !IsOffline;
    public bool OfflineModeIsReadyToUse => IsOffline;

    public void OnLoginFailure() => IsOffline = true;
}
