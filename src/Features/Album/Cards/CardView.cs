using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Nelvora.Engine;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Shows one card, even one that the player doesn't have yet. Views are reused for other cards, so each call sets everything.</summary>
public sealed partial class CardView : Component
{
    private CardViewData? _data;

    /// <summary>Shows a card. Completes when its picture is loaded.</summary>
    /// <param name="data">The card.</param>
    /// <param name="setColor">That of its set.</param>
    /// <param name="showDuplicatesBadge">Tells how many the player could give away.</param>
    /// <param name="showMissingCardFrame">Around the place of a card that isn't there.</param>
    /// <param name="isClickable">A tap looks at the card.</param>
    public Task Initialize(CardViewData data, Color setColor, bool showDuplicatesBadge, bool showMissingCardFrame, bool isClickable)
    {
        StopListening();
        _data = data;
        _button.Interactable = isClickable;
        ShowState(data.IsExists, data.Type == CardType.Rare, showMissingCardFrame);
        UpdateRarity(data.Type == CardType.Rare ? MaxRarity : data.Rarity, data.Rarity);
        ShowName(data.LocalizationKey ?? "", setColor);
        ShowBadges(showDuplicatesBadge);
        data.IsNew.ValueChanged += OnNewChanged;
        return _picture.LoadAsync(data.Asset);
    }

    public void DeInitialize()
    {
        ChangeButtonFunctionality(OnClick);
        StopListening();
        _picture.Unload();
    }

    public void OnClick()
    {
        if (_data is { } card)
            SignalBus.Get<CardItemClickedSignal>().Invoke(card.Id);
    }

    /// <summary>From now on, a tap only does this.</summary>
    public void ChangeButtonFunctionality(Action call) => _button.SetHandler(call);

    public void Show() => SceneObject.Active = true;
    public void Hide() => SceneObject.Active = false;

    protected override void OnDestroy() => StopListening();

    private void StopListening()
    {
        if (_data is { } former)
            former.IsNew.ValueChanged -= OnNewChanged;
    }

    private void OnNewChanged(bool isNew) => ShowBadges(showDuplicates: true);

    private void ShowBadges(bool showDuplicates)
    {
        var (isNew, amount) = (_data!.IsNew.Value, _data.Amount);
        _newBadge.Whole.Active = isNew;
        _spareText.Whole.Active = showDuplicates && !isNew && amount > 1;
        _spareText.SetNonLocalizedText($"+{amount - 1}");
    }
}
