using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using UI;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A number on a bar has the filling's outline as far as that reaches. The dark one of the empty way would look like a piece bitten out of the filling.</summary>
internal sealed class OutlinedOnFilling(CommonSlicedFilledImage filling, Color outline) : Component, IAfterFrame
{
    public void AfterFrame()
    {
        var way = ((RectTransform)filling.Transform).Rect;
        var end = filling.Transform.ToWorld(new(way.X + way.Width * filling.fillAmount, way.Center.Y, 0));
        SceneObject.Get<Text>()!.OutlineBefore = (Transform.ToLocal(end).X, outline);
    }
}
