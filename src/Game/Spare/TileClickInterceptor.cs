namespace Quillfen.Nelvora.Tutorial;

public partial class TileClickInterceptor
{
    /// <summary>Covers the thing: what part of the world that takes, it takes of the canvas.</summary>
    public void Deploy()
    {
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var half = renderer.ScreenCamera.HalfHeight;
        var aspect = renderer.ScreenSize.X / renderer.ScreenSize.Y;
        var rect = Placing.RectOf(this);
        rect.Size = _data.CanvasSize * _data.SpriteRendererBoundsSize / (2 * half * new Vector2(aspect, 1));
        rect.Position = new Vector3(_data.WorldPosition, 0);
    }

    public void ActivateClick() => _isClickActivated = true;
    public void DisableClick() => _isClickActivated = false;
}
