using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Lobby.Menu;
using UI.PopUpNs;

namespace Nelvora.Game.Screens;

/// <summary>
/// The device's back key closes what lies in front. Once nothing lies open, it leads back to the lobby's main page, and there it asks whether to
/// leave the game.
/// </summary>
public sealed class EscapeCommandManager : Component, IEachFrame
{
    /// <summary>The popup that asks.</summary>
    public const string Question = "LeaveGamePopUp";

    private const float ClickPeriod = 0.4f;

    private static readonly PerRun<List<IClosedByBackKey>> Covering = new(static () => []);

    private readonly List<Graphic> _touched = [];
    private double _lastClickTime;
    private bool _hasAnswered;

    /// <summary>Registers something that covers all screens. Until it is removed again, it gets the back key before them.</summary>
    public static void Cover(IClosedByBackKey covering) => Covering.Value.Add(covering);
    public static void Uncover(IClosedByBackKey covering) => Covering.Value.Remove(covering);

    protected override void OnWake() => _lastClickTime = GameHost.Current.Clock.Now;

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        var isHeld = GameHost.Current.Part<KeyInput>().IsBackHeld;
        // Holding the key a little longer than a popup takes to close must not close the next one, too.
        _hasAnswered &= isHeld;
        if (!isHeld || _hasAnswered || now - _lastClickTime < ClickPeriod)
            return;
        _lastClickTime = now;
        _hasAnswered = true;
        GoBack();
    }

    private void GoBack()
    {
        if (Covering.Value is [.., var covering])
        {
            covering.OnExitButtonDown();
            return;
        }
        var screens = UIContainer.Instance?.screenManager;
        if (FindPopup() is { } popup)
            Leave(popup);
        else if (screens?.Peek() is { } top && top.GetName() != ScreenManager.LobbyScreen)
            Leave(top.SceneObject);
        else if (screens?.IsScreenActive(ScreenManager.LobbyScreen) == true)
            LeavePage(screens, UIContainer.Instance!.menuManager);
    }

    private static void LeavePage(ScreenManager screens, MenuManager pages)
    {
        if (TryClose(pages.GetCurrentScreen()?.SceneObject))
            return;
        if (pages.IsInScreen(MenuManager.MainScreenIndex))
            screens.OpenScreen(Question);
        else
            pages.OpenPageSlowly(MenuManager.MainScreenIndex);
    }

    /// <summary>
    /// Finds the popup in front, which is the one that a touch in the middle of the screen would reach. There are two kinds of popups.
    /// </summary>
    private SceneObject? FindPopup()
    {
        HitTest.FindAll(GameHost.Current.Part<CanvasRenderer>().ScreenSize / 2, _touched);
        for (var node = _touched.FirstOrDefault()?.SceneObject; node != null; node = node.Parent)
        {
            if (node.Get<IPopupView>() != null || node.Get<PopUp>() != null)
                return node;
        }
        return UIContainer.Instance?.PopupInFront;
    }

    /// <summary>A popup without a cross waits for an answer, so the key doesn't close it.</summary>
    private static void Leave(SceneObject front)
    {
        if (front.Get<IClosedByBackKey>() is { } closed)
        {
            closed.OnExitButtonDown();
            return;
        }
        if (!TryClose(front))
            front.GetAllInChildren<Button>().Find(static button => button.SceneObject.Name is "back" or "anywhere")?.Click();
    }

    /// <summary>A popup may have opened a smaller one inside itself: that one comes last.</summary>
    private static bool TryClose(SceneObject? front)
    {
        var close = front?.GetAllInChildren<Button>().FindLast(static button => button.SceneObject.Name == "close");
        close?.Click();
        return close != null;
    }
}
