/*
 * Checks the parts between the game and the device: vibration, the camera's size and the touches
 * that count as a press. The camera and the input manager work as parts of objects in the host's
 * world, while the tests speak to them through static signals, events and properties.
 */
using System.Numerics;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Common.Common.Signal;

namespace Nelvora.Game.Tests.GameLoop;

public sealed class DeviceManagerTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void TheConfigurationWinsOverThePlayersSwitch()
    {
        var haptics = new LoggedHaptics();
        // Put in before the first request, so that each one that gets through is logged.
        _host.Part<DeviceServices>().Haptics = haptics;
        VibrationManager.VibrateWithId(5);
        VibrationManager.VibrateWithId(11);
        VibrationManager.IsVibrating = false;
        VibrationManager.VibrateLight();
        VibrationManager.IsVibrating = true;
        VibrationData.VibrationMode = 2;
        VibrationManager.VibrateLight();
        // Of four requests one may be played. The switch is off for the third, and for the fourth
        // mode 2 keeps it silent although the switch is on again.
        Assert.Single(haptics.Played);
        VibrationData.VibrationMode = 1;
        Assert.True(VibrationManager.IsVibrating);
    }

    [Fact]
    public void AScreenThatNeedsAnotherViewGivesTheFormerOneBack()
    {
        var camera = new CameraController();
        _host.World.Add(new SceneObject("camera").With(camera));
        camera.Camera.HalfHeight = 8;
        // The size of 8 has to be saved before the lobby sets its 5, or there would be nothing to
        // go back to.
        SignalBus.Get<SaveCurrentCameraSizeSignal>().Invoke();
        SignalBus.Get<UpdateCameraSizeForLobbySignal>().Invoke();
        Assert.Equal(5, camera.Camera.HalfHeight);
        SignalBus.Get<UpdateLastCameraSizeSignal>().Invoke();
        Assert.Equal(8, camera.Camera.HalfHeight);
        _host.Part<CanvasRenderer>().HeadlessSize = new Vector2(1080, 1920);
        // The height is brought to 2436 and the width follows in proportion: 1080 * 2436 / 1920 =
        // 1370.25.
        Assert.Equal(new Vector2(1370.25f, 2436), CameraController.GetScaledScreenResolution());
    }

    /// <summary>
    /// A popup over the touched point holds back "down" alone: the "all" events still come, and so
    /// does "up".
    /// </summary>
    [Theory]
    [InlineData(false, "down all, down, up all, up")]
    [InlineData(true, "down all, up all, up")]
    public void OnlyATouchOfTheGameItselfCountsAsAPress(bool isCovered, string expected)
    {
        _host.World.Add(new SceneObject("input").With(new InputManager()));
        if (isCovered)
            _host.World.Add(
                new SceneObject("popup", new RectTransform()).With(new Canvas { FillsScreen = true }).With(new Image { RaycastTarget = true }));
        var heard = new List<string>();
        // Kept in variables, because the same delegates must be taken off the static events at the
        // end.
        Action<Vector3> downAll = _ => heard.Add("down all"), down = _ => heard.Add("down"),
            upAll = _ => heard.Add("up all"), up = _ => heard.Add("up");
        InputManager.UserButtonDownAll += downAll;
        InputManager.UserButtonDown += down;
        InputManager.UserButtonUpAll += upAll;
        InputManager.UserButtonUp += up;
        var center = _host.Part<CanvasRenderer>().ScreenSize / 2;
        // One frame before the touch lets the new objects wake. Press and release then get a frame
        // each, so that neither is missed.
        _host.RunFrame(0.02f);
        _host.Part<TouchInput>().Press(center);
        _host.RunFrame(0.02f);
        _host.Part<TouchInput>().Release(center);
        _host.RunFrame(0.02f);
        InputManager.UserButtonDownAll -= downAll;
        InputManager.UserButtonDown -= down;
        InputManager.UserButtonUpAll -= upAll;
        InputManager.UserButtonUp -= up;
        Assert.Equal(expected, string.Join(", ", heard));
    }
}
