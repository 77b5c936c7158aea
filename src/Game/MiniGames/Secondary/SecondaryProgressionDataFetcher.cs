/*
 * Gets the configuration by websocket or from offline storage, and hands it to the callback given
 * to Initialize. Both ways end in OnConfigReceived, which saves the message and completes the
 * settings. Online, the answer arrives through the channel subscription and not as a result of
 * SendRequest.
 */
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.SecondaryProgression.Runtime;

/// <summary>
/// Requests the second row of stages from the backend. If there is no connection, the last answer is used until the game is closed.
/// </summary>
public sealed class SecondaryProgressionDataFetcher(
    IWebsocketRequestService _requestService, IWebSocketChannelService _channelService,
    IOfflineService _offlineService, IOfflineStorageService _offlineStorageService)
{
    private const string Topic = "secondaryProgression", SubType = "save_the_piggy";

    private readonly Listeners _signals = new();
    private Action<SecondaryProgressionConfig>? _onConfigReceivedAction;
    private bool _isSubscribed;

    public void Initialize(Action<SecondaryProgressionConfig> onConfigReceived)
    {
        _onConfigReceivedAction = onConfigReceived;
        // Later calls only replace the callback; they neither subscribe nor send a request again.
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        if (_offlineService.IsOffline)
        {
            LoadFromOfflineStorage().Forget();
            return;
        }
        // The handler is registered before the request goes out, so that a quick answer isn't
        // missed.
        _channelService.Subscribe<SecondaryProgressionAdditionalConfig>(Topic, OnConfigReceived);
        SubscribeOnlineMode();
        SendRequest();
    }

    private void SubscribeOnlineMode() => _signals.Listen<OfflineModeChangedSignal>(OnOfflineModeChanged);

    private void SendRequest() =>
        _requestService.Send("minigame", "getAdditionalConfig", new { topic = Topic, eventId = Topic, eventType = Topic, chapterId = "c1", ttl = 0 });

    /// <summary>A request that was made offline is sent again.</summary>
    private void OnOfflineModeChanged(GameplayMode mode)
    {
        if (mode != GameplayMode.Online)
            return;
        // Stops listening, so the request is repeated only at the first change to online play,
        // whether or not it was answered before.
        _signals.End();
        SendRequest();
    }

    private async Task LoadFromOfflineStorage()
    {
        // With nothing saved, the callback isn't called.
        if (await _offlineStorageService.GetDataAsync<SecondaryProgressionAdditionalConfig>(
            OfflineStorageType.SecondaryProgressionConfig) is { } kept)
            OnConfigReceived(kept);
    }

    private void OnConfigReceived(SecondaryProgressionAdditionalConfig message)
    {
        _offlineStorageService.SaveDataAsync(OfflineStorageType.SecondaryProgressionConfig, message).Forget();
        // An answer without settings is saved but not passed on. The with expression makes a copy,
        // so the message being saved stays unchanged.
        if (message.SecondaryProgression is { Settings: { } settings } told)
            _onConfigReceivedAction?.Invoke(
                settings with { MiniGameSubType = SubType, Stages = told.Stages, MaxStageIndex = told.Stages?.Count ?? 0 });
    }
}
