namespace Modules.NelvoPass.Scripts;

/// <summary>The weekly pass, which is fed with cups. It isn't open yet.</summary>
public sealed class NelvoPassController
{
    public static NelvoPassController Closed { get; } = new();

    public bool IsActive => false;
    public bool IsAvailableToClaimCups() => false;

    /// <summary>Returns how many it took.</summary>
    public int TryClaimCups(int cups, DateTime losAngelesTime) => 0;

    /// <summary>A win without a failed attempt pays most.</summary>
    public int GetClaimableCupsAccordingToRetryCountBeforeLevel(int retryCount) => retryCount switch { 0 => 3, 1 => 2, _ => 1 };
}
