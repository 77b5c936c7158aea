using Nelvora.Engine;
using UI;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A number's dark outline takes on the filling's hue as far as that reaches. The same one all along would
/// look like a piece bitten out of the filling.
/// </summary>
internal sealed class OutlinedOnFilling(CommonSlicedFilledImage filling, Color outline) : Component, IAfterFrame
{
    public void AfterFrame()
    {
        var way = ((RectTransform)filling.Transform).Rect;
        var end = filling.Transform.ToWorld(new(way.X + way.Width * filling.fillAmount, way.Center.Y, 0));
        SceneObject.Get<Text>()!.OutlineBefore = (Transform.ToLocal(end).X, outline);
    }
}
