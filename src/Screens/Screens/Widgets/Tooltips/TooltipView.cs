using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Quillfen.Nelvora.Tooltip.Runtime.View;

/// <summary>
/// A bubble that points at something. Its own rectangle is a thin line as wide as the body; the body stands on that line or hangs from it.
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
        // A tap on it isn't meant for what lies behind.
        Pieces.Touchable(Parts.Body.SceneObject);
        InitializeTooltip((T)data);
        Parts.PointAt((RectTransform)Transform, data.Target, data.ScreenBoundariesOffsetPercentage);
    }

    protected virtual void InitializeTooltip(T data) { }

    public override bool PressedWithinBounds(Vector2 position) => Parts.Body.Contains(Camera.ToWorld(position));

    public override void Close()
    {
        if (Parts.CloseButton is { } button)
            button.Clicked -= Close;
        base.Close();
    }
}
