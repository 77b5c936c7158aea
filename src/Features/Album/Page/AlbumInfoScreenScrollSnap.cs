/*
 * Shows a popup with a few explaining pages that can be swiped or picked by their dots. The pages
 * are made at the first Show and kept for later ones, because the toggle that decides their number
 * isn't injected yet in the constructor. The paging manager moves the pages and tells OnScreenSnap
 * about a new one, and Select then colours the dots and reports the page as seen.
 */
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Engine;
using Nelvora.Game.Lobby.Paging;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Explains albums on a few pages. The last one is about friends, and is left out where cards can't be given to them.</summary>
public sealed class AlbumInfoScreenScrollSnap : Component
{
    private const float Width = 900, Height = 900;

    /// <summary>
    /// The order matters: MakePages shortens the list from its end, so the page about friends must
    /// stay last.
    /// </summary>
    private readonly (string Picture, string Words)[] _texts =
    [
        ("albumPack", "Win levels and open chests: that brings packs of cards"),
        ("cards", "Nine cards make a set, and each full set pays a prize"),
        ("chest", "Fill the whole album, and the grand prize is yours!"),
        ("team", "Give the cards that you have twice to your friends"),
    ];

    private readonly SceneObject _frame, _dots;
    private PagingManager? _pages;
    private IConfigDefaultsService _configDefaults = null!;
    /// <summary>
    /// Counted from 0, and reported that way when the popup closes or a page is seen. Only the
    /// swipe report counts from 1.
    /// </summary>
    private int _currentPage;

    public AlbumInfoScreenScrollSnap()
    {
        _frame = Group(Width, Height);
        _frame.Add(new Mask { Radius = 40 });
        _dots = Row(10);
        Group(
            0, 0, Shade(),
            Popup(Quiet, "How it works", 1090, OnCloseButtonClicked, _frame.Top(90), _dots.Bottom(60)).At(0, 60))
            .Fill()
            .Off()
            .With(this);
    }

    [Inject]
    public void Inject(IConfigDefaultsService configDefaults) => _configDefaults = configDefaults;

    public void Show()
    {
        SceneObject.Active = true;
        SceneObject.SiblingIndex = int.MaxValue;
        if (_pages == null)
            MakePages();
        SignalBus.Get<AlbumInfoButtonClickedSignal>().Invoke("album_page_info_button", null);
        // Set before the page is opened, so that a page change raised by that call is ignored and
        // not reported as a swipe.
        _currentPage = 0;
        _pages!.OpenPage(0);
        Select(0);
    }

    public void Hide() => SceneObject.Active = false;

    public void OnCloseButtonClicked()
    {
        SignalBus.Get<AlbumInfoPopupClosedSignal>().Invoke(_currentPage);
        Hide();
    }

    private void MakePages()
    {
        _pages = new PagingManager(new(Width, Height)) { TurnsAtEachDrag = true };
        // Gives four pages with the trading toggle on and three with it off. It is read only once,
        // so a later change doesn't affect pages already made.
        var count = _texts.Length - (!_configDefaults.GetToggle(CardsLiveOpConst.TradingToggleDefaultKey) ? 1 : 0);
        for (var i = 0; i < count; i++)
        {
            var page = Group(Width, Height, Icon(_texts[i].Picture, 440).Top(30), Label(_texts[i].Words, LargeInk, 800, lines: 3).Top(520));
            // An invisible image over the whole page, so that touches beside the picture and the
            // words hit the page too.
            page.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
            _frame.Add(page.At(0, 0));
            _pages.AddPageItem(new PageItem(page), i);
            _dots.Add(Dot(i));
        }
        _pages.OnPageChanged += OnScreenSnap;
    }

    /// <summary>
    /// The touch area of 74 by 120 is larger than the dot's own 64 by 50. A tap only starts the
    /// page turn; the colours follow in Select.
    /// </summary>
    private SceneObject Dot(int page)
    {
        var dot = Group(64, 50, Touchable(Group(74, 120)).At(0, 0));
        dot.Add(new Image());
        return Pressable(dot, $"page {page + 1}", () => _pages!.OpenPageSlowly(_currentPage, page)).SceneObject;
    }

    private void OnScreenSnap(int page)
    {
        if (page == _currentPage)
            return;
        // Reports the page that is being left, so it must come before Select: going from the first
        // page to the second sends 1.
        SignalBus.Get<AlbumInfoButtonClickedSignal>().Invoke("swipe", _currentPage + 1);
        Select(page);
    }

    private void Select(int page)
    {
        _currentPage = page;
        for (var i = 0; i < _dots.ChildCount; i++)
            _dots.Child(i).Get<Image>()!.Sprite = Surfaces.Step(i == page ? Violet : Slot, hasLine: false);
        SignalBus.Get<AlbumInfoPopupImpressionSignal>().Invoke(page);
    }
}
