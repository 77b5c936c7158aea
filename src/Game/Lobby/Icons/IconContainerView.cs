/*
 * Loads, shows, orders and hides the icons of one place in the lobby. On waking it registers with
 * the service, which calls Construct and then passes on requests. ShowIcon tracks a running load
 * in _loadingIcons, and LoadIcon puts the finished object into _activeIcons; HideIcon cancels the
 * former or removes the latter. After each such change, Arrange sorts the children and decides
 * which are seen. A game restart cancels running loads and makes later requests fail.
 */
using Core.Signal;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>One of the lobby's places for icons. It sorts the icons and shows as many as fit.</summary>
/// <param name="containerType">Which place it is.</param>
public sealed class IconContainerView(IconContainerType containerType) : GameView, IIconContainerView
{
    /// <summary>
    /// One running request. Later requests for the same id wait for IsShown, which tells them
    /// whether it ended with an icon.
    /// </summary>
    private sealed record Load(CancellationTokenSource Cancellation)
    {
        public TaskCompletionSource<bool> IsShown { get; } = new();
    }

    private readonly Dictionary<string, Load> _loadingIcons = [];
    /// <summary>
    /// An icon is entered here before its appearance has ended, so for a while its id stands in
    /// both dictionaries.
    /// </summary>
    private readonly Dictionary<string, IconView> _activeIcons = [];
    private IIconService _service = null!;
    private IAssetManager _assetManager = null!;
    private ILogger _logger = null!;
    private int _maxVisibleIconCount;
    /// <summary>
    /// Isn't set back to false, so after a restart signal this place takes no more requests.
    /// </summary>
    private bool _isRestarting;

    [Inject]
    public void Receive(IIconService service) => _service = service;

    public void Construct(IAssetManager assetManager, ILogger logger, int maxVisibleIconCount)
    {
        _assetManager = assetManager;
        _logger = logger;
        _maxVisibleIconCount = maxVisibleIconCount;
        Listen<GameRestartSignal>(OnGameRestart);
        Listen<LegacyIconStateChangedSignal>(ApplyVisibility);
    }

    public async Task<IconView?> ShowIcon(IIconData iconData, IAsset? asset)
    {
        var id = iconData.Id;
        // A second request doesn't load again. If the running one fails, both end with null; if it
        // succeeds, this one goes on and gives the known icon its newer data.
        if (_loadingIcons.TryGetValue(id, out var running) && !await running.IsShown.Task)
            return null;
        // Stands after the wait, because a restart may have begun meanwhile.
        if (_isRestarting)
            return null;
        if (_activeIcons.TryGetValue(id, out var known))
        {
            Refresh(known, iconData);
            Arrange();
            return known;
        }
        var load = _loadingIcons[id] = new Load(new CancellationTokenSource());
        IconView? shown = null;
        try
        {
            return shown = await LoadIcon(iconData, asset, load.Cancellation.Token);
        }
        finally
        {
            // The entry must go before the result is set: that can resume waiting requests at
            // once, and they would otherwise find a load that is already over.
            _loadingIcons.Remove(id);
            load.Cancellation.Dispose();
            load.IsShown.TrySetResult(shown != null);
        }
    }

    public async Task<bool> HideIcon(string id)
    {
        if (_isRestarting)
            return false;
        // An icon that is still loading is only cancelled here. LoadIcon notices and releases the
        // object, and the caller gets true without waiting for that.
        if (_loadingIcons.TryGetValue(id, out var running))
        {
            running.Cancellation.Cancel();
            return true;
        }
        // From now on, a request for this icon gets a new one, not the one that is leaving.
        if (!_activeIcons.Remove(id, out var icon))
            return false;
        try
        {
            if (!icon.SceneObject.Alive())
                return false;
            await icon.Hide();
            return !_isRestarting;
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException)
                _logger.Error($"Can't hide {id} successfully {error}", IconService.LogTag);
            return false;
        }
        finally
        {
            // Runs after a failed animation too, so the object doesn't stay behind and its room
            // goes to the next icon.
            Release(icon.SceneObject);
            Arrange();
        }
    }

    protected override void OnWake() => _service.AssignIconContainerView(this, containerType);

    private async Task<IconView?> LoadIcon(IIconData iconData, IAsset? asset, CancellationToken cancelled)
    {
        SceneObject? made = null;
        try
        {
            made = (await _assetManager.InstantiateAsync(
                asset, new LogOptions(nameof(IconContainerView), LogEnabled: true, IconService.LogTag), SceneObject)).Result;
            if (made == null)
                return null;
            if (made.Get<IconView>() is not { } icon)
            {
                Release(made);
                _logger.Error($"Asset missing IconView component! {asset}", IconService.LogTag);
                return null;
            }
            // The token isn't passed to the instantiation, so a cancellation during it takes
            // effect here, before the icon becomes active.
            cancelled.ThrowIfCancellationRequested();
            // Must come before Arrange, since ApplyVisibility switches off an IconView that isn't
            // in _activeIcons. Refresh stands between them because sorting reads the icon's data.
            _activeIcons[iconData.Id] = icon;
            Refresh(icon, iconData);
            Arrange();
            // Cancelling ends the wait, not the animation itself; the catch block then releases
            // the object.
            await icon.Show().WaitAsync(cancelled);
            // The animation may have made an icon visible for which there is no room.
            Arrange();
            return icon;
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException)
                _logger.Error($"Unable to show {asset} due to exception {error}", IconService.LogTag);
            _activeIcons.Remove(iconData.Id);
            Release(made);
            Arrange();
            return null;
        }
    }

    private void Refresh(IconView icon, IIconData data)
    {
        icon.SceneObject.Active = true; // or one that is out of sight would miss the news
        foreach (var part in icon.SceneObject.GetAllInChildren<IIconViewComponent>(includeInactive: true))
            part.Initialize(data);
    }

    private void Release(SceneObject? icon)
    {
        if (icon.Alive())
            _assetManager.Release(icon);
    }

    private void Arrange()
    {
        // Loads and animations can end after this view is destroyed, when there is nothing left to
        // sort.
        if (!IsDestroyed)
            Sort();
        ApplyVisibility();
    }

    private void Sort()
    {
        // Ascending by priority: 10, 30, 20 become 10, 20, 30. Equal priorities keep the order in
        // which the dictionary gives them. Active older buttons follow, and children outside the
        // list slide behind.
        List<SceneObject> order = [.. _activeIcons.Values.OrderBy(icon => icon.IconData!.Priority).Select(icon => icon.SceneObject)];
        foreach (var child in SceneObject)
        {
            if (child.Active && child.Get<LegacyIconView>() != null && child.Get<IconView>() == null)
                order.Add(child);
        }
        for (var place = 0; place < order.Count; place++)
            order[place].SiblingIndex = place;
    }

    /// <summary>Locked ones come last: they get only what places are left.</summary>
    private void ApplyVisibility()
    {
        if (IsDestroyed)
            return;
        List<SceneObject> children = [];
        foreach (var child in SceneObject)
        {
            // Icons that were just hidden are still children until the frame ends.
            if (child.Get<IconView>() is not { } icon || _activeIcons.ContainsValue(icon))
                children.Add(child);
            else
                child.Active = false;
        }
        // With room for 7, six open icons, two open older buttons and one locked icon, the six
        // icons and the first older button are seen. The second button and the locked icon are
        // not.
        SceneObject[] icons =
        [
            .. children.Where(IsIcon(false)), .. children.Where(IsLegacyIcon(false)),
            .. children.Where(IsIcon(true)), .. children.Where(IsLegacyIcon(true)),
        ];
        var shown = 0;
        foreach (var child in icons)
        {
            var isSeen = WantsPlace(child) && shown < _maxVisibleIconCount;
            shown += isSeen ? 1 : 0;
            if (child.Get<IconView>() != null)
                child.Active = isSeen;
            else
                child.Get<LegacyIconView>()!.SetVisible(isSeen);
        }
    }

    /// <summary>Older buttons switch themselves off.</summary>
    private static bool WantsPlace(SceneObject child) => child.Get<IconView>() != null || child.Active;

    /// <summary>
    /// Without an IconView the comparison is null against a bool, which is false for both values,
    /// so such a child falls into neither group.
    /// </summary>
    private static Func<SceneObject, bool> IsIcon(bool locked) => child => child.Get<IconView>()?.IsLocked == locked;
    private static Func<SceneObject, bool> IsLegacyIcon(bool locked) =>
        child => child.Get<IconView>() == null && child.Get<LegacyIconView>()?.IsLocked == locked;

    private void OnGameRestart()
    {
        _isRestarting = true;
        // Works on a copy, because cancelling can run a load's cleanup at once, and that removes
        // its entry from the dictionary.
        foreach (var load in _loadingIcons.Values.ToList())
            load.Cancellation.Cancel();
    }
}
