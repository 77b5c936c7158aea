using Nelvora.Engine.Devices;

namespace UI.SafeArea;

/// <summary>Keeps a rectangle within the safe area, but for a part of the band above it.</summary>
public sealed class SafeAreaView(RectTransform? _rectTransform, float _topOffsetFactor) : Component
{
    protected override void OnWake()
    {
        if (_rectTransform == null)
            return;
        var (safe, screen) = (GameHost.Current.Part<DeviceServices>().SafeArea, GameHost.Current.Part<CanvasRenderer>().ScreenSize);
        var top = safe.Max.Y / screen.Y;
        _rectTransform.AnchorMin = new Vector2(safe.X / screen.X, 0);
        _rectTransform.AnchorMax = new Vector2(safe.Max.X / screen.X, top + _topOffsetFactor * (1 - top));
    }
}
