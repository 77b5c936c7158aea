using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;

namespace UI.LayoutUtilities;

public partial class ScrollSnap
{
    public void UpdateItemWidth(int newWidth) => _itemWidth = newWidth;

    /// <summary>The content has changed: counted when this frame's layout is done.</summary>
    public void OnContentSizeUpdate() => Recount().Forget();

    private async Task Recount()
    {
        await Wait.EndOfFrame(Token);
        LayoutPass.Run(Content.SceneObject);
        UpdatePagesNumber();
    }
}
