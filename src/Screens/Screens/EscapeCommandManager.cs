using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Screens;

/// <summary>The device's back key closes a popup or the settings, and leaves the game from the lobby.</summary>
public sealed class EscapeCommandManager : Component, IEachFrame
{
    private const float ClickPeriod = 0.4f;

    private static readonly PerRun<IClosedByBackKey?> Covering = new(static () => null);

    private double _lastClickTime;
    private bool _hasClosedPopup;

    /// <summary>What covers all screens, and so hears the key before them.</summary>
    public static IClosedByBackKey? InFront { get => Covering.Value; set => Covering.Value = value; }

    protected override void OnWake() => _lastClickTime = GameHost.Current.Clock.Now;

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        var isHeld = GameHost.Current.Part<KeyInput>().IsBackHeld;
        // Who holds the key a little longer than a popup takes to close doesn't want to leave the game.
        _hasClosedPopup &= isHeld;
        if (!isHeld || _hasClosedPopup || now - _lastClickTime < ClickPeriod)
            return;
        _lastClickTime = now;
        if (InFront is { } covering)
        {
            covering.OnExitButtonDown();
            return;
        }
        if (UIContainer.Instance?.PopupInFront is { } popup)
        {
            // One without a cross waits for an answer.
            _hasClosedPopup = true;
            popup.GetAllInChildren<Button>().Find(static button => button.SceneObject.Name == "close")?.Click();
            return;
        }
        var top = UIContainer.Instance?.screenManager?.Peek();
        if (top?.GetName() == ScreenManager.LobbyScreen)
            GameHost.Current.Quit();
        else if (top is IClosedByBackKey closed)
            closed.OnExitButtonDown();
    }
}
