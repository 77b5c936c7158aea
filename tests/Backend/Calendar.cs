namespace Nelvora.Backend.Tests;

/// <summary>Stands still until a test moves it. It begins with an event that has just started.</summary>
internal sealed class Calendar : TimeProvider
{
    public TimeSpan Passed { get; set; }

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddDays(20_000) + Passed;
}
