using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Screens;

/// <summary>The device's back key leaves the game from the lobby and closes the settings.</summary>
public sealed class EscapeCommandManager : Component, IEachFrame
{
    private const float ClickPeriod = 0.4f;

    private double _lastClickTime;

    protected override void OnWake() => _lastClickTime = GameHost.Current.Clock.Now;

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        if (!GameHost.Current.Part<KeyInput>().IsBackHeld || now - _lastClickTime < ClickPeriod)
            return;
        _lastClickTime = now;
        var top = UIContainer.Instance?.screenManager?.Peek();
        if (top?.GetName() == ScreenManager.LobbyScreen)
            GameHost.Current.Quit();
        else if (top is IClosedByBackKey closed)
            closed.OnExitButtonDown();
    }
}
