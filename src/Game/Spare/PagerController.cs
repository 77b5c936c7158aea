namespace Nelvora.Game.Lobby.Paging;

/// <summary>Shows one of its pages; a swipe turns them. Only the gallery shows it.</summary>
public sealed class PagerController(params PageItem[] items) : Component
{
    private PagingManager? pageManager;

    public void OpenSlowly(int index) => pageManager?.OpenPageSlowly(0, index);

    protected override void OnStart()
    {
        pageManager = new PagingManager(Placing.RectOf(this).Size);
        for (var i = 0; i < items.Length; i++)
            pageManager.AddPageItem(items[i], i);
        pageManager.OpenPage(0);
    }
}
