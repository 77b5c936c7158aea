using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>A pack drops in, a tap tears it open, and its cards fly out, the rarest last. They are in the album already.</summary>
public sealed partial class CardPackPopup : PopupViewBase, IPopupDataInitializable<GenericRewardsData>
{
    private CardsActiveEvent? _albums;
    private bool _isTorn, _isHurried;

    [Inject]
    public void Inject(CardsActiveEvent? albums = null) => _albums = albums;

    public void Initialize(GenericRewardsData data)
    {
        var names = data.Rewards.OfType<GenericRewardCardData>().Select(static card => card.Name ?? "").ToList();
        ShowCards([.. names.Select(name => _albums?.GetCardViewDataById(name) ?? default).OfType<(CardViewData Card, Color Color)>()]);
    }

    /// <summary>New is what the player had none of before this pack, and of that only the first.</summary>
    internal void ShowCards(List<(CardViewData Card, Color Color)> cards)
    {
        var inPack = cards.CountBy(static card => card.Card.Id).ToDictionary();
        var told = new HashSet<string>();
        foreach (var (card, color) in cards.OrderBy(static card => card.Card.Rarity))
        {
            var shown = card.Copy();
            shown.IsNew.Value = card.Amount == inPack[card.Id] && told.Add(card.Id);
            Add(shown, color, cards.Count);
        }
    }

    private void OnTapped()
    {
        if (_isTorn)
            _isHurried = true;
        else
            Tear();
    }

    private void Tear()
    {
        _isTorn = true;
        _waitScenario.CancelExecutionSafe();
        _openScenario.ExecuteSafe();
    }

    private async Task FlyOut()
    {
        foreach (var card in _cards)
        {
            Throw(card);
            if (!_isHurried)
                await Wait.Seconds(BetweenCards);
        }
        await Wait.Seconds(FlightSeconds);
    }
}
