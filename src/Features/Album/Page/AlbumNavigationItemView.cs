using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.CardsInventory.Runtime;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The part of the album's button in the lobby's bar that shows new cards, and at which the first tutorial points.</summary>
public sealed class AlbumNavigationItemView(TabView tab) : GameView
{
    private CardsActiveEvent _albums = null!;
    private ICardsTutorialService _lessons = null!;
    private TutorialObject? _mark;
    private Button? _button;

    /// <summary>Adds it only once, no matter how often the page is opened.</summary>
    public static void AddTo(string page)
    {
        if (UIContainer.Instance?.menuManager is { } menu
            && menu.navigationMenuManager.navigationMenuItems.Find(item => item.PageIndex == menu.GetPageNumberByName(page)) is { } item
            && item.SceneObject.Get<AlbumNavigationItemView>() == null
            && item.SceneObject.Get<TabView>() is { } tab)
            item.SceneObject.Add(new AlbumNavigationItemView(tab));
    }

    [Inject]
    public void Inject(CardsActiveEvent albums, ICardsTutorialService lessons) => (_albums, _lessons) = (albums, lessons);

    protected override void OnWake()
    {
        Listen<CardsUpdateActiveEventSignal>((string _) => Show(_albums.ShouldShowAlbumBadgeOnAlbum()));
        Listen<AlbumBadgeIndicatorUpdateSignal>(Show);
        Listen<AlbumScreenOpenedSignal>((string _, string _) => Show(false));
        Listen<CardsEndEventActionCompletedSignal>(() => Show(false));
        Listen<ShowAlbumFtueSignal>((ShowAlbumFtuePayload _) => Mark());
        Listen<CardsTutorialStartedSignal>(Unmark);
        Listen<CardsFlownToAlbumSignal>(() => { PartMotion.Of(SceneObject).Scale(1, 0.4f).From(new Vector2(1.3f)).Ease(Ease.OutBack); });
        Show(_albums.ShouldShowAlbumBadgeOnAlbum());
        // The lesson may have been asked for before the bar was there.
        if (_albums.ActiveEvent is { } album && !_lessons.IsFtueShown(album.EventKey))
            Mark();
    }

    private void Show(bool isThere) => tab.News(isThere);

    /// <summary>The tab itself opens its page as soon as it is touched; the lesson waits for a click.</summary>
    private void Mark()
    {
        if (_mark != null)
            return;
        _button = SceneObject.Add(new Button { GivesWay = false });
        _mark = SceneObject.Add(new TutorialObject(CardsLiveOpConst.TutorialStep1, _button));
    }

    private void Unmark()
    {
        _mark?.Destroy();
        _button?.Destroy();
        _mark = null;
        _button = null;
    }
}
