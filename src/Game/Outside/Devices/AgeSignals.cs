namespace Nelvora.Game.Outside.Devices;

/// <summary>What a phone's shop knows about its customer's age. Each of these reads may throw.</summary>
public interface IAgeSignalsResult
{
    int? UserStatus();
    int? AgeLower();
    int? AgeUpper();

    /// <summary>In milliseconds since 1970.</summary>
    long? MostRecentApprovalDate();
    string? InstallId();
}

/// <summary>The shop's own refusal.</summary>
public sealed class AgeSignalsException(string? message, int errorCode) : Exception(message)
{
    public int ErrorCode => errorCode;
}

/// <summary>One question that is on its way. The answer comes on a thread of the phone's.</summary>
public interface IAgeSignalsTask
{
    void AddOnSuccessListener(Action<IAgeSignalsResult?> onSuccess);
    void AddOnFailureListener(Action<Exception?> onFailure);
}

/// <summary>The shop's age signals, where the game runs on a phone that has them. A desktop doesn't.</summary>
public sealed class AgeSignalsManager : IHostPart
{
    /// <summary>Stands for a phone's.</summary>
    public Func<IAgeSignalsTask?>? CheckAgeSignals { get; set; }

    public void Attach(GameHost host) { }
}
