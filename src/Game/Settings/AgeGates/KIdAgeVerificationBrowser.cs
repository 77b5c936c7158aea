using Logger.Services;
using Nelvora.Engine.Devices;

namespace Quillfen.Nelvora.KIdAgeVerification;

/// <summary>Opens the page outside of the game. Its contents can't be read, so the only sign is the player's return.</summary>
public sealed class KIdAgeVerificationBrowser
{
    private const string Tag = "KIdAgeVerification";

    private KIdBrowserCallbacksProxy? _callbacksProxy;

    /// <summary>Raised once for each time that it was opened.</summary>
    public event Action? OnDismissed;

    public void Open(string url)
    {
        // The address is the player's own.
        CoreLogger.Log("Opening K-ID browser.", Tag);
        UnregisterCallback();
        _callbacksProxy = new KIdBrowserCallbacksProxy();
        _callbacksProxy.OnAppFocusChanged += OnFocus;
        _callbacksProxy.OnAppPauseChanged += OnPause;
        GameHost.Current.World.Add(new SceneObject(nameof(KIdBrowserCallbacksProxy)) { SurvivesLoads = true }.With(_callbacksProxy));
        if (GameHost.Current.Part<DeviceServices>().OpenUrl(url))
            return;
        // The player hasn't left the game, so there would never be a return.
        CoreLogger.LogError("The K-ID page could not be opened.", Tag);
        BrowserSessionDismissed();
    }

    /// <summary>The page stays open, but the return isn't awaited any more.</summary>
    public void Close()
    {
        CoreLogger.Log("Closing K-ID browser.", Tag);
        UnregisterCallback();
    }

    public void BrowserSessionDismissed()
    {
        UnregisterCallback();
        OnDismissed?.Invoke();
    }

    private void OnFocus(bool hasFocus)
    {
        if (!hasFocus)
            return;
        CoreLogger.Log("App regained focus", Tag);
        BrowserSessionDismissed();
    }

    private void OnPause(bool isPaused)
    {
        if (isPaused)
            return;
        CoreLogger.Log("App resumed", Tag);
        BrowserSessionDismissed();
    }

    private void UnregisterCallback()
    {
        if (_callbacksProxy is not { } proxy)
            return;
        _callbacksProxy = null;
        proxy.OnAppFocusChanged -= OnFocus;
        proxy.OnAppPauseChanged -= OnPause;
        if (!proxy.IsDestroyed)
            proxy.SceneObject.Destroy();
    }
}

/// <summary>Hands on that the game was left, and that the player is back.</summary>
public sealed class KIdBrowserCallbacksProxy : Component
{
    public event Action<bool>? OnAppFocusChanged, OnAppPauseChanged;

    protected override void OnWake()
    {
        GameHost.Current.FocusChanged += OnFocus;
        GameHost.Current.PauseChanged += OnPause;
    }

    protected override void OnDestroy()
    {
        GameHost.Current.FocusChanged -= OnFocus;
        GameHost.Current.PauseChanged -= OnPause;
    }

    private void OnFocus(bool hasFocus) => OnAppFocusChanged?.Invoke(hasFocus);
    private void OnPause(bool isPaused) => OnAppPauseChanged?.Invoke(isPaused);
}
