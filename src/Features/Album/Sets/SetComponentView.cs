/*
 * Draws one set as a tile in the album's list and keeps it up to date while the set's counts
 * change. The list calls SetData, possibly again with another set, and Initialize then moves the
 * subscriptions from the former set to the new one and resets the look. After that, ShowNewCards
 * and ShowProgress follow the set's values until the next set arrives or the tile is destroyed.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Engine;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>One set in the list: its picture, progress and prize. A tap opens it.</summary>
public sealed class SetComponentView : Component, IRow<SetViewData>
{
    public const float Width = 324, Height = 534;
    /// <summary>
    /// The picture keeps a ratio of 111 to 121: 324 less two edges of 16 leaves a width of 292, and
    /// so a height of about 318.3.
    /// </summary>
    private const float Edge = 16, PictureWidth = Width - 2 * Edge, PictureHeight = PictureWidth * 121 / 111;

    private readonly LocalizedText _newCards, _name;
    private readonly RewardsHolderView _rewards =
        new() { PictureSize = 51, HasAmountsBeside = true, _hideInfoIcon = true, EnableTooltipButton = false };
    private readonly ProgressBarComponent _progress;
    private readonly ScenarioBase _activeScenario, _completeScenario;
    private readonly SceneObject _plate;
    private readonly AsyncImage _icon;
    private readonly Button _button;
    private SetViewData? _data;

    public SetComponentView()
    {
        SceneObject full, done;
        _rewards.SceneObject.Add(new FittingWidth(PictureWidth));
        var art = Group(PictureWidth, PictureHeight);
        art.Add(new Image { KeepsAspect = true });
        _icon = art.Add(new AsyncImage());
        var tile = Card(Cream, Width, Height,
            full = Card(Gold, Width, Height).At(0, 0),
            art.Top(Edge),
            _plate = TintedPlate(Color.White, PictureWidth + 8, 68, _name = Label("", Words, PictureWidth - 24).At(0, 2)).Top(PictureHeight - 24),
            CountingBar(PictureWidth, 70, out _progress, Green).Top(PictureHeight + 50),
            _rewards.Bottom(24),
            done = Icon("check", 92).Bottom(4),
            _newCards = Badge("", 78).Corner(Vector2.One, -18, -18));
        _button = Pressable(tile, "set", OnClick);
        tile.With(this);
        // The two scenarios are opposites, so running one undoes the other. The gold card and the
        // check mark take the place of the prize when the set is full.
        _activeScenario = [Hide(full, done), Show(_rewards)];
        _completeScenario = [Show(full, done), Hide(_rewards)];
    }

    public void SetData(SetViewData item) => Initialize(item);

    public void Initialize(SetViewData data)
    {
        // Must come before _data changes, because it unsubscribes from the set that _data still
        // holds. Otherwise the former set would go on changing this tile.
        StopListening();
        _data = data;
        // ShowProgress only ever switches to the finished look, so a tile that showed a full set
        // has to be reset before it shows another.
        _activeScenario.ExecuteSafe();
        _icon.Load(data.SetComponentAsset);
        _plate.Get<Image>()!.Tint = data.SetColor;
        _name.SceneObject.Get<Text>()!.Style = Words.OnTint(data.SetColor);
        _name.SetLocalization(data.LocalizationKey ?? "", "Set Name");
        _rewards.SetRewards(data.Rewards, default);
        // The current values are shown by hand, and the subscriptions below then bring the later
        // changes.
        ShowNewCards(data.NewCardsAmount.Value);
        ShowProgress(data.CollectedCards.Value);
        data.NewCardsAmount.ValueChanged += ShowNewCards;
        data.CollectedCards.ValueChanged += ShowProgress;
    }

    public void OnClick()
    {
        // A tap before the first set arrives does nothing.
        if (_data is { } set)
            SignalBus.Get<SetIconClickedSignal>().Invoke(set);
    }

    protected override void OnDestroy() => StopListening();

    /// <summary>
    /// Does nothing before the first set. It may run twice for the same set, as removing a handler
    /// that is no longer there has no effect.
    /// </summary>
    private void StopListening()
    {
        if (_data is not { } former)
            return;
        former.NewCardsAmount.ValueChanged -= ShowNewCards;
        former.CollectedCards.ValueChanged -= ShowProgress;
    }

    /// <summary>
    /// Zero hides the whole badge, not just its number.
    /// </summary>
    private void ShowNewCards(int amount)
    {
        _newCards.Whole.Active = amount > 0;
        _newCards.SetNonLocalizedText($"{amount}");
    }

    private void ShowProgress(int collected)
    {
        var all = _data!.CardsData.Count;
        // The bar counts the set's unique cards afresh, while the collected value passed in
        // decides the finished look: with 9 cards in the set, 9 or more completes it.
        _progress.SetProgress(CardsDataUtility.GetSetUniqueCollectedCards(_data), 0, all);
        if (collected >= all)
            _completeScenario.ExecuteSafe();
        // The first lesson leads to a set in which there is something to see.
        if (collected > 0 && SceneObject.Get<TutorialObject>() == null)
            SceneObject.Add(new TutorialObject(CardsLiveOpConst.TutorialStep2, _button));
    }
}
