/*
 * Brings together features that ask for icons and the places that show them, whichever comes
 * first. A request goes straight to its container if that has registered, and otherwise waits in
 * _pending. AssignIconContainerView sets the container up and then starts the waiting requests,
 * whose callers hold a task that ends with the result. Clicks take a separate path: a signal
 * registers a handler for an icon's id, and a click calls its online or offline method.
 */
using FeatureToggles.Runtime;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Lobby.Icons;

public sealed class IconService(
    ILogger logger, IAssetManager assetManager, IOfflineService offlineService, IConfigDefaultsService configDefaultsService)
    : GameService, IIconService
{
    internal const string LogTag = "IconService";
    private const int DefaultVisibleCount = 7;

    private readonly Dictionary<IconContainerType, IIconContainerView> _containers = [];
    /// <summary>
    /// By place, then by icon id, so one icon has at most one waiting request in each place.
    /// </summary>
    private readonly Dictionary<IconContainerType, Dictionary<string, PendingShowIconTask>> _pending = [];
    private readonly Dictionary<string, IBadgeClickHandler> _clicks = [];

    public override Task InitializeAsync()
    {
        Listen<RegisterBadgeClickSignal>(RegisterBadge);
        Listen<IconClickedSignal>(OnIconClicked);
        return Task.CompletedTask;
    }

    public void AssignIconContainerView(IIconContainerView iconContainerView, IconContainerType containerType)
    {
        // Comes before the waiting requests start, since ShowPending looks the container up here.
        // A later view for the same place replaces the earlier one.
        _containers[containerType] = iconContainerView;
        iconContainerView.Construct(assetManager, logger, VisibleCount(containerType));
        // Takes the whole set out, so that these requests start only once. From here on, new ones
        // find the container and don't queue.
        if (!_pending.Remove(containerType, out var waiting))
            return;
        // The requests are started without waiting for each other, so a slow icon doesn't hold up
        // the rest.
        foreach (var request in waiting.Values)
            ShowPending(request).Forget();
    }

    public Task<IconView?> ShowIcon(IAsset? asset, IIconData? data, IconContainerType containerType)
    {
        if (data == null)
        {
            logger.Error("Icon data is invalid!", LogTag);
            return Task.FromResult<IconView?>(null);
        }
        if (!HasId(data.Id))
            return Task.FromResult<IconView?>(null);
        return _containers.TryGetValue(containerType, out var container)
            ? container.ShowIcon(data, asset)
            : Queue(new PendingShowIconTask(data, asset, containerType));
    }

    public Task<bool> HideIcon(string iconId, IconContainerType containerType)
    {
        if (!HasId(iconId))
            return Task.FromResult(false);
        if (_containers.TryGetValue(containerType, out var container))
            return container.HideIcon(iconId);
        // A request that is withdrawn before its place exists must still end, or its caller would
        // wait forever. It gets null. The answer is true even if nothing was waiting.
        if (_pending.TryGetValue(containerType, out var waiting) && waiting.Remove(iconId, out var request))
            request.TaskCompletionSource.TrySetResult(null);
        return Task.FromResult(true);
    }

    /// <summary>Two requests for one icon end with the same icon, in the look of the later one.</summary>
    private Task<IconView?> Queue(PendingShowIconTask request)
    {
        if (!_pending.TryGetValue(request.ContainerType, out var waiting))
            _pending[request.ContainerType] = waiting = [];
        // The later request takes over the earlier one's completion source. Only the stored
        // request is ever completed, so the first caller's task would otherwise never end.
        if (waiting.TryGetValue(request.IconData.Id, out var earlier))
            request = request with { TaskCompletionSource = earlier.TaskCompletionSource };
        waiting[request.IconData.Id] = request;
        return request.TaskCompletionSource.Task;
    }

    private async Task ShowPending(PendingShowIconTask request)
    {
        IconView? shown = null;
        try
        {
            shown = await _containers[request.ContainerType].ShowIcon(request.IconData, request.Asset);
        }
        finally
        {
            // If the container throws, the callers get null instead of waiting on.
            request.TaskCompletionSource.TrySetResult(shown);
        }
    }

    private bool HasId(string? id)
    {
        if (!string.IsNullOrWhiteSpace(id))
            return true;
        logger.Error("Icon ID is empty!", LogTag);
        return false;
    }

    /// <summary>
    /// The top place holds one icon, and the left has its own setting. The other four share the
    /// setting for the right, so changing it affects all of them.
    /// </summary>
    private int VisibleCount(IconContainerType containerType) => containerType switch
    {
        IconContainerType.LobbyTop => 1,
        IconContainerType.LobbyLeft => configDefaultsService.GetClientDefault("max_visible_icon_count_left", DefaultVisibleCount),
        IconContainerType.LobbyRight or IconContainerType.LobbyBottom or IconContainerType.LobbyBottomLeft or IconContainerType.LowerMiddle =>
            configDefaultsService.GetClientDefault("max_visible_icon_count_right", DefaultVisibleCount),
    };

    /// <summary>
    /// Registering an id again replaces its handler.
    /// </summary>
    private void RegisterBadge(string id, IBadgeClickHandler handler) => _clicks[id] = handler;

    private void OnIconClicked(string id)
    {
        // An icon for which nobody has registered is ignored here.
        if (!_clicks.TryGetValue(id, out var handler))
            return;
        if (offlineService.IsOnline)
            handler.OnClickOnline();
        else
            handler.OnClickOffline();
    }
}

/// <summary>An icon that was asked for before its place existed.</summary>
public sealed record PendingShowIconTask(IIconData IconData, IAsset? Asset, IconContainerType ContainerType)
{
    public TaskCompletionSource<IconView?> TaskCompletionSource { get; init; } = new();
}

[RootInstaller]
public sealed class IconServiceInstaller : IInstaller
{
    /// <summary>
    /// Places and features must meet in the same instance, because registered containers and
    /// waiting requests live in its dictionaries.
    /// </summary>
    public void InstallBindings(Container container) => container.Bind<IconService>().AsInterfaces().Single();
}
