using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Lobby.Menu;
using UI.PopUpNs;

namespace Nelvora.Game.Screens;

public sealed partial class UIContainer
{
    /// <summary>In seconds. The screen doesn't wait longer for content that must be downloaded.</summary>
    private const double LongestExpectation = 0.5;

    private static readonly string[] Stores = ["StorePopUp", "NewStorePopUp", "DynamicStorePopUp"];

    private readonly object _defaultLockKey = new();
    private readonly HashSet<object> _notInteractableLocks = [], _inputBlockLocks = [];
    private int _expected;
    private double _lastExpected;

    /// <summary>The lobby's main page, once it is loaded.</summary>
    public IPlayPage? LobbyScreen => screenManager?.GetScreen(ScreenManager.LobbyScreen) as IPlayPage;

    /// <summary>The lobby's pages, while the player isn't in a level.</summary>
    public MenuManager? PagesOfOpenLobby => _game.IsInLobby ? menuManager : null;

    /// <summary>The frontmost of the popups that lie over all screens.</summary>
    public SceneObject? PopupInFront
    {
        get
        {
            for (var i = _popups.ChildCount - 1; i >= 0; i--)
            {
                if (_popups.Child(i) is { Active: true } child && child.Get<IPopupView>() != null)
                    return child;
            }
            return null;
        }
    }

    /// <summary>A popup or a lesson will be there in a moment.</summary>
    private bool IsExpecting => _expected > 0 && GameHost.Current.Clock.UnscaledNow < _lastExpected + LongestExpectation;

    /// <summary>Something lies over the lobby, or is about to, or the player has gone away from it.</summary>
    public bool HasPopupOverLobby => IsExpecting || !_game.IsInLobby || PopupInFront != null || screenManager?.Peek() is PopUp;

    /// <summary>A popup counts as open as soon as it is being loaded.</summary>
    public static async Task<T> Expect<T>(Task<T> popup)
    {
        var screens = Instance;
        screens?._expected += 1;
        screens?._lastExpected = GameHost.Current.Clock.UnscaledNow;
        try
        {
            return await popup;
        }
        finally
        {
            screens?._expected -= 1;
        }
    }

    /// <summary>No touch reaches anything but lessons until each key has been given back.</summary>
    public void BlockInput(object? key = null)
    {
        _inputBlockLocks.Add(key ?? _defaultLockKey);
        _inputBlocker.RaycastTarget = true;
    }

    public void DontBlockInput(object? key = null)
    {
        _inputBlockLocks.Remove(key ?? _defaultLockKey);
        _inputBlocker.RaycastTarget = _inputBlockLocks.Count > 0;
    }

    /// <summary>The lobby neither swipes nor reacts until each key has been given back.</summary>
    public void MakeUINotInteractable(object? key = null)
    {
        _notInteractableLocks.Add(key ?? _defaultLockKey);
        if (_notInteractableLocks.Count > 1)
            return;
        menuManager.DeactivateSwipe();
        menuManager.MakeMenuScreensNotInteractable();
        currencyVisualizerContainer.MakeNotInteractable();
        LobbyScreen?.DeactivatePlayButton();
    }

    public void MakeUIInteractable(object? key = null)
    {
        _notInteractableLocks.Remove(key ?? _defaultLockKey);
        if (_notInteractableLocks.Count > 0)
            return;
        menuManager.ActivateSwipe();
        menuManager.MakeMenuScreensInteractable();
        LobbyScreen?.ActivatePlayButton();
        currencyVisualizerContainer.MakeInteractable();
    }

    public bool IsStoreActive() => screenManager is { } screens && Stores.Any(screens.IsScreenActive);
    public int GetPopupIncrementedOrder() => screenManager!.GetIncrementedOrder();
    public ICurrencyPanel GetCurrencyContainer() => currencyVisualizerContainer;
}
