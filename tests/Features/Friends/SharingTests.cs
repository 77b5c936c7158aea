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
        var (metrics, line) = (new LastMetric(), new NoLine { IsOffline = isKnown });
        var gifts = new GiftsService(null!, null!, null!, null!, new GiftsMetricsReporter(metrics), line, line, null!, new EditorLogger());
        Assert.False(gifts.Send("friend-mimi", "cards", [new SendGiftData(1, "card", "id", "guitar", 1)]));
        Assert.Equal("sent card guitar Error offline", metrics.Told);
    }

    /// <summary>The day begins in three hours.</summary>
    [Theory]
    [InlineData(20, false)]
    [InlineData(22, true)]
    [InlineData(44, true)]
    [InlineData(46, true)]
    public void ANewDayBeginsEvenIfThePlayerWasAwayThen(int hoursSinceLast, bool expected)
    {
        using var host = new GameHost();
        var (kept, gifts) = Gifts();
        var now = new DefaultTimeProvider().ServerTimeInMilliseconds;
        kept.Reset("cards", now - hoursSinceLast * TimeSpan.MillisecondsPerHour);
        var beginning = DateTimeOffset.FromUnixTimeMilliseconds(now).AddHours(3).TimeOfDay;
        Assert.Equal(expected, gifts.ShouldReset("cards", beginning, TimeSpan.FromDays(1), out _));
    }

    [Fact]
    public void GiftsThatWereCountedWhileTheClockRanAheadDontKeepTodaysBack()
    {
        using var host = new GameHost();
        var (kept, gifts) = Gifts();
        Assert.True(IsNewDay());
        Assert.False(IsNewDay());
        kept.Data.Gifts["cards"].LastUsedDate += 365 * TimeSpan.MillisecondsPerDay;
        Assert.True(IsNewDay());
        Assert.False(IsNewDay());

        bool IsNewDay() => gifts.ShouldReset("cards", TimeSpan.Zero, TimeSpan.FromDays(1), out _);
    }

    private static (GiftsDataModel Kept, GiftsService Gifts) Gifts()
    {
        var kept = new GiftsDataModel(new DataModelDirtyObserver(), null!, new EditorLogger()) { Data = new() };
        return (
            kept,
            new(kept, null!, new DefaultTimeProvider(), null!, new GiftsMetricsReporter(new LastMetric()), null!, null!, null!, new EditorLogger()));
    }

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
