/*
 * Checks which app a shared link goes to, what is reported when a gift can't be sent, and when a
 * new day for gifts begins. The gift tests build GiftsService by hand, with null for what they
 * don't need and the small fakes at the end of the class for time, metrics and connection. Gifts
 * returns the service together with its data model, so that a test can change the kept date in the
 * model and then ask the service about it.
 */
using System.Globalization;
using Core;
using Core.Data.Runtime;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Features.Friends.Sharing;
using Nelvora.Game.Friends.Gifts;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Message;

namespace Nelvora.Features.Tests.Friends;

public sealed class SharingTests
{
    private const string Messenger = AndroidFBShareStrategy.cFacebookMessengerPackageName,
        Lite = AndroidFBShareStrategy.cFacebookMessengerLitePackageName;

    /// <summary>
    /// The first value is the expected package, the rest are the installed apps. With both apps
    /// there, the full Messenger is chosen before Lite; with none, nothing is shared and Shared
    /// stays null.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData(Lite, Lite)]
    [InlineData(Messenger, Lite, Messenger)]
    public void ALinkGoesThroughTheMessengerThatTheDeviceHas(string? expected, params string[] apps)
    {
        using var host = new GameHost();
        var (device, sharing) = (host.Part<DeviceServices>(), new AndroidFBShareStrategy(new EditorLogger()));
        device.Apps.UnionWith(apps);
        sharing.ShareWithMessenger("http://friend", "Come and play!");
        Assert.Equal((expected != null, expected), (sharing.IsMessengerAvailable(), device.Shared?.Package));
        Assert.True(device.Shared is null or { Text: "Come and play! http://friend" });
    }

    /// <summary>The services that send and count gifts aren't there at all.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithoutALineNoGiftGoesAndNoneIsCounted(bool isKnown)
    {
        // One object plays both the offline service and the socket. If isKnown is false, it still
        // claims to be online while its socket is closed, and the gift must fail with the same
        // report.
        var (metrics, line) = (new LastMetric(), new NoLine { IsOffline = isKnown });
        var gifts = new GiftsService(null!, null!, null!, null!, new GiftsMetricsReporter(metrics), line, line, null!, new EditorLogger());
        Assert.False(gifts.Send("friend-mimi", "cards", [new SendGiftData(1, "card", "id", "guitar", 1)]));
        Assert.Equal("sent card guitar Error offline", metrics.Told);
    }

    /// <summary>It begins at ten o'clock.</summary>
    [Theory]
    [InlineData("2026-05-03 10:05", "2026-05-04 09:59", false)]
    [InlineData("2026-05-03 10:05", "2026-05-04 10:00", true)]
    [InlineData("2026-05-01 08:00", "2026-05-04 09:59", false)]
    [InlineData("2026-05-01 08:00", "2026-05-04 23:00", true)]
    [InlineData("2026-05-04 10:00", "2026-05-04 23:00", false)]
    public void ANewDayBeginsAtItsTime(string last, string now, bool expected)
    {
        using var host = new GameHost();
        var (kept, gifts) = Gifts(new StandingTime(DateTime.Parse(now, CultureInfo.InvariantCulture)));
        // The day turns at ten o'clock of the current date. A last use at 10:05 on the 3rd holds
        // at 09:59 on the 4th and is over at 10:00. Before ten nothing is reset, even if the last
        // use is days old, as with 08:00 on the 1st and 09:59 on the 4th.
        kept.Reset("cards", MillisecondsOf(DateTime.Parse(last, CultureInfo.InvariantCulture)));
        Assert.Equal(expected, gifts.ShouldReset("cards", TimeSpan.FromHours(10), TimeSpan.FromDays(1), out _));
    }

    [Fact]
    public void GiftsThatWereCountedWhileTheClockRanAheadDontKeepTodaysBack()
    {
        using var host = new GameHost();
        var (kept, gifts) = Gifts();
        // ShouldReset is more than a question: a true answer also notes the time, which is why the
        // same call gives false right after it.
        Assert.True(IsNewDay());
        Assert.False(IsNewDay());
        // The last use now lies a year ahead. It must count as a new day and be replaced by the
        // present time, or the gifts would stay blocked until the clock caught up.
        kept.Data.Gifts["cards"].LastUsedDate += 365 * TimeSpan.MillisecondsPerDay;
        Assert.True(IsNewDay());
        Assert.False(IsNewDay());

        bool IsNewDay() => gifts.ShouldReset("cards", TimeSpan.Zero, TimeSpan.FromDays(1), out _);
    }

    /// <summary>
    /// Reads the time as UTC, whatever the zone of the machine. The constructor accepts a zero
    /// offset for the parsed times because their kind is unspecified.
    /// </summary>
    private static long MillisecondsOf(DateTime time) => new DateTimeOffset(time, TimeSpan.Zero).ToUnixTimeMilliseconds();

    private static (GiftsDataModel Kept, GiftsService Gifts) Gifts(ITimeProvider? time = null)
    {
        // Data is set by hand, since nothing is loaded here and the tests reach into it directly.
        var kept = new GiftsDataModel(new DataModelDirtyObserver(), null!, new EditorLogger()) { Data = new() };
        return (
            kept,
            new(
                kept, null!, time ?? new DefaultTimeProvider(), null!, new GiftsMetricsReporter(new LastMetric()), null!, null!, null!,
                new EditorLogger()));
    }

    /// <summary>
    /// A clock that stands at one moment and gives the same time as local, UTC and server time, so
    /// results don't depend on when or where the test runs.
    /// </summary>
    private sealed class StandingTime(DateTime now) : ITimeProvider
    {
        public DateTime Now => now;
        public DateTime UtcNow => now;
        public long ServerTimeInMilliseconds => MillisecondsOf(now);
        public DateTime ServerTimeDate => now;
        public float AppRunTime => 0;
        /// <summary>
        /// Midnight of the standing day plus the offset in milliseconds: 36,000,000 gives ten
        /// o'clock.
        /// </summary>
        public long GetServerTimeStartOfDay(long offset) => MillisecondsOf(now.Date) + offset;
    }

    /// <summary>
    /// Keeps only the dimension values of the last report, joined by spaces. The report's name and
    /// number are dropped, so a test can't tell from Told which metric it was.
    /// </summary>
    private sealed class LastMetric : IMetricsReporter
    {
        public string Told { get; private set; } = "";
        public void Send(string name, params MetricDimension[] dimensions) =>
            Told = string.Join(' ', dimensions.Select(static dimension => dimension.Value));
        public void Send(string name, float value, params MetricDimension[] dimensions) => Send(name, dimensions);
    }

    /// <summary>The lost connection is noticed only after a while.</summary>
    private sealed class NoLine : IOfflineService, IWebSocketService
    {
        public bool IsEnable => true;
        /// <summary>
        /// Follows IsOffline alone, so it can say Online although IsOpen is false. That is the time
        /// before the loss is noticed.
        /// </summary>
        public GameplayMode CurrentMode => IsOffline ? GameplayMode.Offline : GameplayMode.Online;
        public required bool IsOffline { get; init; }
        public bool IsOnline => !IsOffline;
        public bool OfflineModeIsReadyToUse => true;
        public bool IsOpen => false;
        public bool IsTryingToConnect => true;
        public bool IsRefused => false;
        public long LastMessageReceived => 0;
        public void OnLoginFailure() { }
        public void OpenConnection() { }
        public void CloseConnection() { }
        public void Send(WebSocketRequestMessage message) { }
    }
}
