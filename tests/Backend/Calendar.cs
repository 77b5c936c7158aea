namespace Nelvora.Backend.Tests;

/// <summary>A clock that moves only when a test says so. It starts at the beginning of an event.</summary>
internal sealed class Calendar : TimeProvider
{
    public TimeSpan Passed { get; set; }

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddDays(20_000) + Passed;
}
