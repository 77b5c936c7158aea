using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>
/// Opens a pack: it drops in, a tap tears it open, and its cards fly out face down. New cards turn over one by one, those the player already had
/// follow together, and the best comes last; a rare one that is new or golden turns alone, with a drum roll. A star flies from each new card into its
/// set. One more tap runs quickly through all this, and with another one no card waits for its turn. If the player has just opened another pack,
/// the pauses are short. The album already has the cards.
/// </summary>
public sealed partial class CardPackPopup : PopupViewBase, IPopupDataInitializable<GenericRewardsData>
{
    private const int RareFrom = 3;

    /// <summary>A pack that comes so soon after the last one was collected belongs to the same opening.</summary>
    private const double SecondsToNextPack = 3;

    /// <summary>Later, a pack is celebrated like the first one again.</summary>
    private const double SecondsToNextFeast = 60;

    private CardsActiveEvent _albums = null!;
    private CardsDataProviderFactory _providers = null!;
    private bool _hasLanded, _isTapped, _isTurning, _isQuick;
    private int _hurries;

    /// <summary>How much of one the best card is, by its stars; a common one is none, nor is a spare one unless it is golden.</summary>
    private int Feast => Best.IsNew || Best.Data.Type == CardType.Rare ? Math.Max(Best.Data.Rarity - RareFrom + 1, 0) : 0;

    private bool IsInHurry => _hurries > 1;

    [Inject]
    public void Inject(CardsActiveEvent albums, CardsDataProviderFactory providers)
    {
        _albums = albums;
        _providers = providers;
        var sinceLast = GameHost.Current.Clock.Now - albums.LastPackCollected;
        _isTapped = sinceLast < SecondsToNextPack;
        _isQuick = sinceLast < SecondsToNextFeast;
    }

    public void Initialize(GenericRewardsData data)
    {
        if (_albums.ActiveEvent is not { } album)
            return;
        if (_providers.Create(album.EventId).TryGetPackConfigById(data.ChestName, out var pack))
            ShowPack(pack!);
        // Whoever missed the page before would think that a level has brought it.
        if (_albums.OpensNextPack)
            _title.SetLocalization("A present!", "A present!");
        ShowCards(
            [.. data.Rewards.OfType<GenericRewardCardData>().Select(static card => card.Name ?? "")],
            album.ProgressionController.ViewData.SetsInOrder);
    }

    /// <summary>New is what the player had none of before this pack, and of that only the first; all others go on counting the spare ones.</summary>
    internal void ShowCards(List<string> names, List<SetViewData> sets)
    {
        var cards = from copies in names.CountBy(static name => name)
                    let owner = sets.Find(set => set.CardsData.ContainsKey(copies.Key))
                    where owner != null
                    let card = owner.CardsData[copies.Key]
                    from spare in Enumerable.Range(card.Amount - copies.Value, copies.Value)
                    select (Card: card, Set: owner, Spare: spare);
        Lay([.. cards.OrderBy(static card => card.Spare == 0).ThenBy(static card => card.Card.Rarity)]);
    }

    private void OnTapped()
    {
        if (_isTurning || (_isQuick && _isTapped))
        {
            if (_hurries++ == 0)
                AtEnd(Haste.End);
            Haste.Begin();
        }
        else if (!_isTapped)
            Open();
    }

    /// <summary>A pack that the player has opened on the page before waits for no other tap, nor does one that follows another.</summary>
    private void WaitForTap()
    {
        _hasLanded = true;
        if (_albums.OpensNextPack)
        {
            _albums.OpensNextPack = false;
            _isTapped = true;
        }
        if (_isTapped)
            Open();
        else
            _waitScenario.ExecuteSafe();
    }

    /// <summary>A pack that is tapped in its fall opens when it has landed.</summary>
    private void Open()
    {
        _isTapped = true;
        if (!_hasLanded)
            return;
        _waitScenario.CancelExecutionSafe();
        _openScenario.ExecuteSafe();
    }

    private float Shorten(float seconds) => _isQuick ? seconds * ShortPause : seconds;

    /// <summary>Waits for this long, or for less if the player taps to hurry.</summary>
    private Task Beat(float seconds)
    {
        var clock = GameHost.Current.Clock;
        var start = clock.Now;
        return Wait.Until(() => IsInHurry || clock.Now - start >= seconds, SceneObject.Token);
    }

    private async Task FlyOut()
    {
        _isTurning = true;
        foreach (var card in _cards)
        {
            Throw(card);
            await Wait.Seconds(BetweenCards);
        }
        await Wait.Seconds(FlightSeconds);
    }

    private async Task TurnCards()
    {
        foreach (var card in _cards[..^1].OrderByDescending(static card => card.IsNew).Concat(Feast == 0 ? [Best] : []))
        {
            await Beat(Shorten(card.IsNew ? BeforeANewOne : BetweenDoubles));
            if (card.IsNew && !_isQuick)
                await Shake(card, 1);
            card.Reveal(TurnSeconds).Forget();
        }
        // The best card comes in front of the others.
        await Beat(Shorten(_cards.Count > 1 || Feast == 0 ? ToLook : BeforeANewOne));
        if (Feast > 0)
            await _bestScenario.ExecuteCommandsSafe();
    }

    private async Task FillSets()
    {
        var flights = new List<Task>();
        foreach (var card in _cards.Where(static card => card.IsNew))
        {
            flights.Add(FlyInto(_sets[card.Set], card));
            await Beat(Shorten(BetweenFlights));
        }
        await Task.WhenAll(flights);
    }

    private void NotifyAlbum()
    {
        _albums.LastPackCollected = GameHost.Current.Clock.Now;
        SignalBus.Get<CardsFlownToAlbumSignal>().Invoke();
    }
}
