/*
 * Reads and changes the player's record of one album: copies of cards, marks for new ones, unseen
 * prizes and waiting packs. It holds no record itself but asks the shared model for it by id, so
 * instances with the same id work on the same data.
 */
using Modules.Gift.Scripts;

namespace Modules.CardsLiveOp.Runtime.Data;

/// <summary>The data by which the backend chooses the cards of the next packs.</summary>
public sealed record CardGenerationData(IReadOnlyDictionary<string, int> CollectedCards, int OldCardSequence);

/// <summary>The player's cards of one album. Each change is saved at once.</summary>
public sealed class AlbumSeasonDataModel(string seasonId, AlbumSeasonsDataModel dataModel)
{
    /// <summary>
    /// It is 0 until Initialize runs, and a record created before that would get 0 as its expiry
    /// time.
    /// </summary>
    private long _ttl;

    /// <summary>
    /// Don't keep the result for long: loading the backend's state puts new records in place of the
    /// old ones.
    /// </summary>
    private AlbumSeasonData Season => dataModel.SeasonOf(seasonId, _ttl);

    public void Initialize(long ttl)
    {
        _ttl = ttl;
        // A record that exists already keeps its old time when it is looked up, so the new one
        // must be written here.
        Season.Ttl = ttl;
        dataModel.Save();
    }

    public void AddCard(string cardId)
    {
        var season = Season;
        // A card without an entry counts as 0. With the sequence at 4, a first copy gives amount 1
        // and sequence 0; a second copy then gives amount 2 and sequence 1.
        var amount = season.CollectedCards[cardId] = GetCardAmount(cardId) + 1;
        season.OldCardSequence++;
        if (amount == 1)
        {
            season.NewCards.Add(cardId);
            season.OldCardSequence = 0;
        }
        else
            season.NewCards.Remove(cardId);
        dataModel.Save();
    }

    public void RemoveCard(string cardId)
    {
        var season = Season;
        if (!season.CollectedCards.TryGetValue(cardId, out var amount))
            return;
        season.CollectedCards[cardId] = amount - 1;
        // The last copy takes the entry with it, so no card stays listed with 0 copies.
        if (amount == 1)
        {
            season.CollectedCards.Remove(cardId);
            season.NewCards.Remove(cardId);
        }
        dataModel.Save();
    }

    public bool IsUnseen(string prize) => Season.UnseenPrizes.Contains(prize);

    public void NoteUnseen(string prize)
    {
        Season.UnseenPrizes.Add(prize);
        dataModel.Save();
    }

    public void NoteSeen(string prize)
    {
        Season.UnseenPrizes.Remove(prize);
        dataModel.Save();
    }

    public void ResetNewCards()
    {
        Season.NewCards.Clear();
        dataModel.Save();
    }

    public void ClearProgress()
    {
        Season.CollectedCards.Clear();
        // This saves the cleared cards too. Packs, prizes and the sequence stay.
        ResetNewCards();
    }

    public bool IsNewCard(string cardId) => Season.NewCards.Contains(cardId);
    public bool ShouldShowBadgeOnAlbum() => Season.NewCards.Count > 0;
    public bool IsCardExists(string cardId) => GetCardAmount(cardId) > 0;
    public int GetCardAmount(string cardId) => Season.CollectedCards.GetValueOrDefault(cardId);

    public void PushPack(string packId, InventoryUpdatePayload? payload)
    {
        Season.QueuedPacks.Add(new(packId, payload));
        dataModel.Save();
    }

    /// <summary>The last one of this name, or nothing.</summary>
    public KeyValuePair<string, InventoryUpdatePayload?>? PeekPack(string packId) =>
        PeekPackId(packId) is >= 0 and var index ? Season.QueuedPacks[index] : null;

    public KeyValuePair<string, InventoryUpdatePayload?>? RemovePack(string packId)
    {
        if (PeekPackId(packId) is not (>= 0 and var index))
            return null;
        var pack = Season.QueuedPacks[index];
        Season.QueuedPacks.RemoveAt(index);
        dataModel.Save();
        return pack;
    }

    public void ClearQueuedPacks()
    {
        Season.QueuedPacks.Clear();
        dataModel.Save();
    }

    /// <summary>
    /// This is the live list: adding or removing a pack during a loop over it breaks the loop.
    /// </summary>
    public IReadOnlyList<KeyValuePair<string, InventoryUpdatePayload?>> GetQueuedPacks() => Season.QueuedPacks;
    public int GetOldCardSequence() => Season.OldCardSequence;
    public CardGenerationData GetCardGenerationData() => new(Season.CollectedCards, Season.OldCardSequence);

    private int PeekPackId(string packId) => Season.QueuedPacks.FindLastIndex(pack => pack.Key == packId);
}
