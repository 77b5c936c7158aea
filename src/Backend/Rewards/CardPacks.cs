using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Rewards;

/// <summary>
/// Draws one pack of each kind in advance, so that the game can open it at once. .ci/simulation/album.py repeats the
/// numbers below for .ci/purse: change both.
/// </summary>
internal sealed class CardPacks(EventDesk events) : Topic
{
    internal const double NewAtFirst = 0.28, MoreWithEach = 0.1;

    /// <summary>How often cards of one star, of two and so on are drawn.</summary>
    internal static readonly int[] Weights = [40, 27, 18, 10, 5];

    public override string Name => "cards-generation-service";

    /// <summary>Each card counts once, with its stars.</summary>
    public static JObject WorthOf(JObject collections, EventDesk events) =>
        new() { ["albums"] = new JObject(AlbumsIn(collections).Select(album => new JProperty(album.Name, WorthOf(album, events)))) };

    public override void Receive(Call call)
    {
        if (call.Action != "generate")
            throw Refusal.Malformed("there is no such action.");
        // An album may have ended while the player opens its last packs.
        var albums = AlbumsIn(call.Payload).Where(album => events.DataOf(album.Name) != null);
        call.Push(
            "generatedCards",
            new JObject { ["albums"] = new JObject(albums.Select(album => new JProperty(album.Name, Draw(album.Name, album.Value)))) });
    }

    private static int WorthOf(JProperty album, EventDesk events)
    {
        var owned = OwnedIn(album.Value);
        return CardsOf(ConfigOf(album.Name, events)).Where(card => owned.Contains(card.Id)).Sum(static card => card.Rarity);
    }

    private JObject Draw(string album, JToken collection)
    {
        var config = ConfigOf(album, events);
        var (owned, cards) = (OwnedIn(collection), CardsOf(config));
        return new JObject
        {
            ["packUuid"] = Guid.NewGuid().ToString(),
            ["packs"] = new JObject(((JObject)config["packs"]!).Properties().Select(pack => new JProperty(pack.Name, new JObject
            {
                ["cards"] = new JArray(
                    new Drawing(cards, owned, (int?)collection["oldCardSequence"] ?? 0)
                        .Pack((int)pack.Value["size"]!, (int)pack.Value["tooltip"]!, (int)pack.Value["newCards"]!)
                        .Select(static card => new JObject { ["cardId"] = card, ["analytics"] = new JObject() })),
                ["analytics"] = new JObject(),
            }))),
        };
    }

    private static IEnumerable<JProperty> AlbumsIn(JToken request) =>
        (request["albums"] as JObject ?? throw Refusal.Malformed("\"albums\" must name albums.")).Properties();
    private static JToken ConfigOf(string album, EventDesk events) =>
        events.DataOf(album)?["config"] ?? throw Refusal.Malformed($"There is no album \"{album}\".");
    private static List<Card> CardsOf(JToken config) =>
        [.. config["sets"]!.SelectMany(static set => set["cards"]!).Select(static card => new Card((string)card["id"]!, (int)card["rarity"]!))];

    private static HashSet<string> OwnedIn(JToken collection) =>
        [
            .. (collection["collectedCards"] as JObject ?? [])
                .Properties()
                .Where(static card => (int?)card.Value["amount"] > 0)
                .Select(static card => card.Name),
        ];

    private sealed record Card(string Id, int Rarity);

    /// <summary>The chance of a new card rises until one comes, so everybody who plays every day completes the album.</summary>
    private sealed class Drawing(List<Card> cards, HashSet<string> owned, int oldCards)
    {
        private readonly HashSet<string> _owned = [.. owned], _inPack = [];
        private int _oldCards = oldCards, _mostStars;
        private bool _hasRepeat;

        /// <param name="size">How many cards there are in the pack.</param>
        /// <param name="stars">At least one card has this many stars.</param>
        /// <param name="newCards">At least this many cards are new to the player, while there are any.</param>
        public List<string> Pack(int size, int stars, int newCards)
        {
            // Repeats disappoint whoever has hardly any cards yet. Later they can be traded.
            var isYoung = _owned.Count * 2 < cards.Count;
            return [.. Enumerable.Range(0, size).Select(place => Next(_mostStars < stars ? stars : 1, place < newCards || (isYoung && _hasRepeat)))];
        }

        private string Next(int stars, bool mustBeNew)
        {
            // A pack never contains the same card twice.
            var left = cards.FindAll(card => !_inPack.Contains(card.Id));
            var isNew = mustBeNew || Random.Shared.NextDouble() < NewAtFirst + MoreWithEach * _oldCards;
            var wanted = left.FindAll(card => _owned.Contains(card.Id) != isNew);
            var card = Choose(wanted.FindAll(IsRare)) ?? (mustBeNew ? null : Choose(left.FindAll(IsRare)))
                ?? Choose(wanted) ?? Choose(left) ?? Choose(cards)!;
            _inPack.Add(card.Id);
            _mostStars = Math.Max(_mostStars, card.Rarity);
            var isRepeat = !_owned.Add(card.Id);
            _hasRepeat |= isRepeat;
            _oldCards = isRepeat ? _oldCards + 1 : 0;
            return card.Id;

            bool IsRare(Card card) => card.Rarity >= stars;
        }

        private static Card? Choose(List<Card> among)
        {
            var drawn = Random.Shared.Next(Math.Max(among.Sum(WeightOf), 1));
            return among.Find(card => (drawn -= WeightOf(card)) < 0);
        }

        private static int WeightOf(Card card) => Weights[Math.Clamp(card.Rarity, 1, Weights.Length) - 1];
    }
}
