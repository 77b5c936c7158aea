/*
 * Shows one set on a full page: its name, prize, progress and a grid of its cards. SetData does
 * the whole job, first the header through Initialize and then the cards through UpdateCards, which
 * borrows card views from an injected pool. The header follows the set's count of collected cards
 * until another set is given or the view is destroyed, when the borrowed cards go back to the
 * pool. Closing and tapping don't change the view's data; closing is only announced by a signal.
 */
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Engine.Canvases.CanvasRenderer;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>One set with all its cards, in its colour.</summary>
public sealed class SetPopupView : GameView, IRow<SetViewData>
{
    /// <summary>This look takes the colour of the set.</summary>
    private static readonly Look Tinted = Look.Of("tinted", "FFFFFF", "DADADA", "C0C0C0", "909090");

    private const float Height = 1680, HeadHeight = 310, Gap = 16;

    private readonly ProgressBarComponent _progress;
    private readonly RewardsHolderView _rewards = new() { PictureSize = 152 };
    private readonly ScenarioBase _inProgressScenario, _completeScenario, _sentScenario;
    private readonly LocalizedText _name, _completeToWinText;
    private readonly SceneObject _background, _cardsSection;
    /// <summary>
    /// Only grows while the view lives: views that a smaller set doesn't need are kept here,
    /// switched off, for a later set.
    /// </summary>
    private readonly List<CardView> _cards = [];
    private SetViewData? _data;
    private CardViewPool _pool = null!;

    public SetPopupView()
    {
        SceneObject open, done, sent, panel;
        // Sized for three rows of three cards with two gaps each way, to match the three columns
        // of the grid below. A tenth card would start a row beyond this height.
        _cardsSection = Group(3 * CardWidth + 2 * Gap, 3 * CardHeight + 2 * Gap);
        _cardsSection.Add(new LayoutGroup
        {
            Flow = Flow.Grid,
            Columns = 3,
            CellSize = new Vector2(CardWidth, CardHeight),
            Gap = new Vector2(Gap),
            ChildAlign = new Vector2(0.5f, 1),
        });
        Group(DesignWidth, Height + 130,
            panel = Panel(PopupWidth, Height,
                _background = Header(Tinted, HeadHeight,
                    open = Group(0, 0, _completeToWinText = Label("Complete the set to win", Words.At(50), 560).At(-170, 10), _rewards.At(294, -30))
                        .Fill(),
                    done = Group(0, 0, Label("Set complete!", Words.At(56), 560).At(-170, 10), Icon("check", 170).At(290, -30)).Fill(),
                    CountingBar(560, 60, out _progress, Green).At(-170, -88)),
                _cardsSection.Bottom(42),
                sent = Tag("Sent!", 420, Green, 120).At(0, 0).Whole.Off()).Bottom(0),
            (_name = Ribbon("", PopupWidth - 160)).Top(20),
            IconButton("close", Close, Red, 112).Corner(Vector2.One, 46, 100))
            .With(this);
        panel.Get<Image>()!.RaycastTarget = true;
        _background.Get<Ground>()!.Look = null;
        // Both act on the header alone, swapping the prize and its text for the check mark and
        // back.
        _inProgressScenario = [Hide(done), Show(open)];
        _completeScenario = [Hide(open), Show(done)];
        _sentScenario = [Show(sent), Pop(sent), Pause(0.9f), Fade(sent, 0), Hide(sent)];
    }

    /// <summary>
    /// It is 0 until a set is given, which can't be mistaken for a real place, as positions in the
    /// album start from 1.
    /// </summary>
    public int Position => _data?.Position ?? 0;

    /// <summary>
    /// Has to run before the first UpdateCards, which takes its card views from this pool.
    /// </summary>
    [Inject]
    public void Inject(CardViewPool pool) => _pool = pool;

    public void SetData(SetViewData item)
    {
        // Comes first because UpdateCards reads the set, and its colour, from the field that
        // Initialize fills.
        Initialize(item);
        UpdateCards();
    }

    /// <summary>
    /// Fills the header only. Whoever calls it directly must also call UpdateCards, or the cards of
    /// the former set stay visible.
    /// </summary>
    public void Initialize(SetViewData data)
    {
        // Unsubscribes from the former set while _data still points to it.
        StopListening();
        _data = data;
        // Resets the header, since ShowProgress can switch it to complete but not back.
        _inProgressScenario.ExecuteSafe();
        _rewards.SetRewards(data.Rewards, default);
        _name.SetLocalization(data.LocalizationKey ?? "", "Set Name");
        _background.Get<Image>()!.Tint = data.SetColor;
        _completeToWinText.SceneObject.Get<Text>()!.Style = Words.At(50).OnTint(data.SetColor);
        ShowProgress(data.CollectedCards.Value);
        data.CollectedCards.ValueChanged += ShowProgress;
    }

    /// <summary>Shows the cards at once. Their pictures appear when they are loaded.</summary>
    public void UpdateCards()
    {
        var cards = _data!.CardsInOrder;
        // Borrows only what is missing. After a set of 9 cards, one of 6 borrows nothing, and the
        // loop below switches the last three off.
        while (_cards.Count < cards.Count)
            _cards.Add(_pool.Get(_cardsSection));
        for (var i = 0; i < _cards.Count; i++)
        {
            _cards[i].SceneObject.Active = i < cards.Count;
            if (i < cards.Count)
                _cards[i].Initialize(cards[i], _data.SetColor, showDuplicatesBadge: true, showMissingCardFrame: false, isClickable: true).Forget();
        }
    }

    /// <summary>
    /// Doesn't hide the view itself; whoever listens to the signal has to do it.
    /// </summary>
    public void Close() => SignalBus.Get<SetPopupCloseButtonClickedSignal>().Invoke();

    protected override void OnWake() => Listen<TradingConfirmationSignal>(OnTradeConfirmed);

    protected override void OnDestroy()
    {
        StopListening();
        // The views belong to the pool, so they are handed back rather than left to this view.
        // Clearing the list then drops the references, so that cards the pool lends elsewhere
        // aren't touched from here.
        _cards.ForEach(card => _pool.Return(card));
        _cards.Clear();
    }

    /// <summary>
    /// A trade that wasn't sent shows nothing.
    /// </summary>
    private void OnTradeConfirmed(bool isSent)
    {
        if (isSent)
            _sentScenario.ExecuteSafe();
    }

    private void StopListening()
    {
        if (_data is { } former)
            former.CollectedCards.ValueChanged -= ShowProgress;
    }

    /// <summary>
    /// Runs once from Initialize and then on each change, and needs _data to be set already. The
    /// bar takes the count it is given, but the set itself says whether it is complete.
    /// </summary>
    private void ShowProgress(int collected)
    {
        _progress.SetProgress(collected, 0, _data!.CardsData.Count);
        if (_data.IsComplete)
            _completeScenario.ExecuteSafe();
    }
}
