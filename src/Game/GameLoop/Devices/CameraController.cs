using Nelvora.Core;
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Common.Common.Signal;

namespace Nelvora.Game.GameLoop;

/// <summary>The camera for the screens. Code that changes its view must restore the former one.</summary>
public sealed partial class CameraController : SceneSingleton<CameraController>
{
    private const float LobbySize = 5;

    private float _currentOrthographicSize = LobbySize;

    public ViewCamera Camera => GameHost.Current.Part<CanvasRenderer>().ScreenCamera;

    /// <summary>The screen in the units of the layout, whose height is always the same.</summary>
    public static Vector2 GetScaledScreenResolution()
    {
        var screen = GameHost.Current.Part<CanvasRenderer>().ScreenSize;
        return new Vector2(CanvasRenderer.DesignHeight / screen.Y * screen.X, CanvasRenderer.DesignHeight);
    }
    public void SetCameraSizeForLobby() => Camera.HalfHeight = LobbySize;
    public void SaveCurrentCameraSize() => _currentOrthographicSize = Camera.HalfHeight;
    public void SetLastCameraOrthographicSize() => Camera.HalfHeight = _currentOrthographicSize;

    protected override void OnWake()
    {
        Listen<SaveCurrentCameraSizeSignal>(SaveCurrentCameraSize);
        Listen<UpdateCameraSizeForLobbySignal>(SetCameraSizeForLobby);
        Listen<UpdateLastCameraSizeSignal>(SetLastCameraOrthographicSize);
    }
}
