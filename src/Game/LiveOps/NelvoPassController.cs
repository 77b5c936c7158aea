namespace Modules.NelvoPass.Scripts;

/// <summary>The weekly pass, which is fed with cups. It isn't open yet.</summary>
public sealed class NelvoPassController
{
    public static NelvoPassController Closed { get; } = new();

    public bool IsAvailableToClaimCups() => false;

    /// <summary>A win without a failed attempt pays most.</summary>
    public int GetClaimableCupsAccordingToRetryCountBeforeLevel(int retryCount) => retryCount switch { 0 => 3, 1 => 2, _ => 1 };
}
