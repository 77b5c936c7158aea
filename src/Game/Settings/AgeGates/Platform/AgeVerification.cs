namespace Quillfen.AgeVerification;

/// <summary>The platform's answer about the player's age.</summary>
public enum AgeVerificationStatus
{
    GuardianMinorVerified = 0,
    AdultVerified = 1,
    NotPrompted = 2,
    Error = 3,
    Other = 4,
}

public sealed class AgeVerificationConfig
{
    /// <summary>How long one check may take; 0 and less stand for ten seconds.</summary>
    public int TimeoutInMilliseconds { get; set; }
}

public sealed class AgeVerificationError
{
    public string? Message { get; set; }
    public int RawErrorCode { get; set; }

    /// <summary>The platform itself has failed, not the way to it.</summary>
    public bool IsApiError { get; set; }
}

public sealed class AgeVerificationResult
{
    public AgeVerificationStatus Status { get; set; }

    /// <summary>All other data from the platform.</summary>
    public object? PlatformAgeInfo { get; set; }
    public AgeVerificationError? Error { get; set; }

    /// <summary>Between which years the player's age lies, as far as it is known.</summary>
    public int? AgeLower { get; set; }
    public int? AgeUpper { get; set; }
}

/// <summary>Asks the device's own account how old the player is.</summary>
public interface IAgeVerificationProvider
{
    /// <summary>Whether the player lives where the platform has to know.</summary>
    Task<(bool success, AgeVerificationError? error)> IsEligibleAsync();
    Task<AgeVerificationResult> CheckAgeAsync(bool useCached);
}

/// <param name="UserStatus">Nothing where the platform doesn't have to know the player's age.</param>
/// <param name="AgeLower">In years.</param>
/// <param name="AgeUpper">In years.</param>
/// <param name="MostRecentApprovalDate">When a guardian has last agreed.</param>
/// <param name="InstallId">How the platform names this installation.</param>
/// <param name="AgeVerificationError">Nothing when all went well.</param>
public sealed record AndroidAgeSignalsResultWrapper(
    int? UserStatus, int? AgeLower, int? AgeUpper, DateTime? MostRecentApprovalDate, string? InstallId, AgeVerificationError? AgeVerificationError);

public enum AndroidAgeSignalsErrorCode
{
    NoError = 0,
    ApiNotAvailable = -1,
    PlayStoreNotFound = -2,
    NetworkError = -3,
    PlayServicesNotFound = -4,
    CannotBindToService = -5,
    PlayStoreVersionOutdated = -6,
    PlayServicesVersionOutdated = -7,
    ClientTransientError = -8,
    AppNotOwned = -9,
    SDKVersionOutdated = -10,
    InternalError = -100,
    Unknown = int.MinValue,
}
