/*
 * Pages through an album's sets in a looping pager, with a row of dots between two arrow buttons
 * below it. Initialize hands the sets to the pager and draws the first dots. After that the
 * pager's two events drive the popup: one moves the highlighted dot, the other clears the new
 * marks of the set just left.
 */
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <param name="Sets">In the album's order.</param>
/// <param name="CurrentSetPosition">The one to begin with, from 1.</param>
public sealed record SetsHolderViewData(List<SetViewData> Sets, int CurrentSetPosition);

/// <summary>Leafs through the sets. What the player has seen isn't new any more.</summary>
public sealed class SetsHolderPopup : PopupViewBase, IPopupDataInitializable<SetsHolderViewData>
{
    private const float RoomForDots = 560;

    private readonly SetsHolderScrollerView _pager = new(height: 1850);
    private readonly SceneObject _dots = Row(0);
    private List<SetViewData> _sets = [];
    /// <summary>
    /// Counts from 0, while the positions that come in count from 1.
    /// </summary>
    private int _current;

    [Template("AlbumSetPopup")]
    public SetsHolderPopup()
    {
        Screen(
            Shade(),
            _pager.At(0, 100),
            Row(60, IconButton("back", _pager.ScrollLeft, Blue, 150), _dots, IconButton("next", _pager.ScrollRight, Blue, 150)).Bottom(150))
            .With(this);
        SceneObject.Add(new TutorialObject(CardsLiveOpConst.TutorialStep3));
        _showScenario = [ComeFrom(_pager, y: -300, seconds: 0.3f)];
        _hideScenario = [Fade(SceneObject, 0)];
        _pager.SetScreenChanged += OnSetScreenChanged;
        _pager.SetScreenSnapped += MarkSetAsSeen;
    }

    [Sample("albumSet")] public static SetsHolderViewData Sample() => new(SampleAlbum.Make().SetsInOrder, 2);

    public void Initialize(SetsHolderViewData data)
    {
        _sets = data.Sets;
        _pager.Initialize(data);
        // The pager reports only a change of page, so the first set needs this direct call. It
        // also sets _current, which the signal below reads.
        OnSetScreenChanged(data.CurrentSetPosition);
        SignalBus.Get<SetFocusedSignal>().Invoke("album_page", _sets[_current]);
    }

    protected override void OnDestroy()
    {
        // The set still on screen was never left, so no event has marked it. Without data there is
        // no set to index.
        if (_sets.Count > 0)
            MarkSetAsSeen(_current + 1);
    }

    private void OnSetScreenChanged(int position)
    {
        _current = position - 1;
        while (_dots.ChildCount > 0)
            _dots.Child(0).DestroyNow();
        // The dots never take more than RoomForDots: 5 sets get 72 each, 10 sets get 560 / 10 =
        // 56.
        for (var page = 0; page < _sets.Count; page++)
            _dots.Add(Group(MathF.Min(72, RoomForDots / _sets.Count), 60, PageDot(isHere: page == _current).At(0, 0)));
    }

    private void MarkSetAsSeen(int position)
    {
        var set = _sets[position - 1];
        if (set.NewCardsAmount.Value == 0)
            return;
        foreach (var card in set.CardsData.Values)
            card.IsNew.Value = false;
        set.NewCardsAmount.Value = 0;
    }
}
