using System.Numerics;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Quillfen.Nelvora.Tooltip.Runtime.View;

/// <summary>
/// A bubble that points at something. Its own rectangle is a thin line as wide as the body;
/// the body stands on it, or hangs from it.
/// </summary>
public abstract class TooltipView<T> : PopupViewBase, IPopupDataInitializable<ITooltipData> where T : ITooltipData
{
    protected readonly TooltipParts Parts;

    protected TooltipView(TooltipParts parts)
    {
        Parts = parts;
        if (parts.CloseButton is { } button)
            button.Clicked += Close;
    }

    private static ViewCamera Camera => GameHost.Current.Part<CanvasRenderer>().ScreenCamera;

    public virtual void Initialize(ITooltipData data)
    {
        InitializeTooltip((T)data);
        UpdateTooltipPosition(data.Target, data.ScreenBoundariesOffsetPercentage);
    }

    protected virtual void InitializeTooltip(T data) { }

    public override bool PressedWithinBounds(Vector2 position) => Parts.Body.Contains(Camera.ToWorld(position));

    public override void Close()
    {
        if (Parts.CloseButton is { } button)
            button.Clicked -= Close;
        base.Close();
    }

    private void UpdateTooltipPosition(RectTransform target, float margin)
    {
        LayoutPass.Run(Parts.Body.SceneObject);
        var own = (RectTransform)Transform;
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var half = new Vector2(Camera.HalfHeight * renderer.ScreenSize.X / renderer.ScreenSize.Y, Camera.HalfHeight);
        var place = TooltipPlace.Find(WorldRect(target), WorldRect(Parts.Body), WorldRect(Parts.Arrow), WorldRect(own), own.Position.X, half, 1 - margin, Parts);
        Parts.ArrowImage.Sprite = place.IsBelow ? Parts.FlippedOrientationArrow : Parts.NormalOrientationArrow;
        Parts.Arrow.Pivot = Parts.Body.Pivot = new Vector2(0.5f, place.IsBelow ? 1 : 0);
        own.Pivot = place.Pivot;
        own.Position = new Vector3(place.Anchor, 0);
        Parts.Arrow.Position = new Vector3(place.ArrowX, place.Anchor.Y, 0);
    }

    private static Rect WorldRect(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return new Rect(corners[0].X, corners[0].Y, corners[3].X - corners[0].X, corners[1].Y - corners[0].Y);
    }
}
