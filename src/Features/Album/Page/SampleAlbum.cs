/*
 * Makes albums with believable progress from the season's content files, for samples of the page
 * and its popups. Make is the root: it reads the configuration and the colours, turns the sets
 * into view data, hands out cards by a fixed formula and only then adds up the totals. Card,
 * Received and Complete start from a fresh album, so what they change stays out of other samples,
 * whereas Draw changes the album it is given. Amounts are written through Give, and the counts per
 * set have to be worked out again afterwards.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine;
using Nelvora.Engine.Storage;
using Nelvora.Game.Friends;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
using RemoteContent;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The season that ships, half full: for the gallery.</summary>
internal static class SampleAlbum
{
    /// <summary>
    /// Also the stem of the file names: the events file, the "Popups" bundle and the "Generic"
    /// bundle all start with it.
    /// </summary>
    private const string Season = "fireflyCamp";

    /// <summary>
    /// Builds new objects at each access, so a caller may change them freely.
    /// </summary>
    public static List<FriendDataModel> Friends =>
    [
        .. from friend in ((string Name, int Avatar, string Met)[])[("Mimi", 3, "FB"), ("Otto", 1, "INNER"), ("Pia", 5, "FB")]
           select new FriendDataModel
           {
               HashedUserId = friend.Name,
               FriendUserData =
                   new() { RelationType = [friend.Met], UserPayload = new() { NickName = friend.Name, UserInternalAvatar = friend.Avatar } },
           },
    ];

    /// <summary>
    /// The result is the same for the same content files, as nothing in it is random.
    /// </summary>
    public static AlbumViewData Make()
    {
        var data = Read();
        var album = new AlbumViewData { Prize = data.Config.GrandPrize, SubEventIndex = 1, Id = Season };
        album.TimeLeft.Value = TimeSpan.FromHours(292);
        // Pictures are looked up by name or by card id in one dictionary. The theme's assets come
        // first, and the loop below adds the cards or overwrites an equal key. Two theme assets
        // with the same name would make ToDictionary throw.
        var (colors, pictures) = (ReadColors(), data.Theme!.ClientAssets!.ToDictionary(static asset => asset.Name, static asset => asset.Url));
        foreach (var card in data.Config.Sets.SelectMany(static set => set.Cards!))
            pictures[card.Id] = card.Asset!.Sprite!;
        foreach (var set in data.Config.Sets)
        {
            // Positions count from 1 and the colours from 0, hence the subtraction.
            var view = CardsDataUtility.SetDataToViewData(
                set, null, id => RemoteSpriteAsset.Of(pictures[id], RemoteSpriteConfigCards.Id), colors.GetSetColor(set.Position - 1));
            // Set 1 gets at least one of each card, so it is complete. Elsewhere rarity lowers the
            // amount, down to 0: in set 2, card 1 with rarity 2 gives (5 + 6) % 7 - 2 = 2, but
            // card 3 gives 21 % 7 - 2, which becomes 0.
            foreach (var card in view.CardsInOrder)
                Give(card, Math.Max((card.Position * 5 + set.Position * 3) % 7 - (set.Position == 1 ? 0 : card.Rarity), set.Position == 1 ? 1 : 0));
            // Has to follow the loop above, because it counts the cards that were just given.
            view.CollectedCards.Value = CardsDataUtility.GetSetUniqueCollectedCards(view);
            view.NewCardsAmount.Value = set.Position is 2 or 4 ? 1 : 0;
            album.SetsData.Add(set.Id, view);
        }
        album.CardsToCollect = album.SetsData.Values.Sum(static set => set.CardsData.Count);
        album.UniqueCollectedCardsAmount.Value = album.SetsData.Values.Sum(static set => set.CollectedCards.Value);
        return album;
    }

    /// <summary>
    /// Throws if no set contains the id.
    /// </summary>
    public static CardPopupViewData Card(string id, int amount)
    {
        var (card, color) = Find(Make(), id);
        Give(card, amount);
        return new(card, color, new CardsTradingViewData { Enabled = true, DailyLimit = 5, DailyTradingAmount = 2 });
    }

    /// <summary>Draws one more pack for this album in the way of the backend: good cards are rare.</summary>
    public static (PackConfigData Pack, List<string> Cards) Draw(AlbumViewData album)
    {
        var pack = Random.Shared.GetItems([.. Read().Config.Packs!.Values], 1)[0];
        // The smallest products win. A card of rarity 1 scores below 1 and one of rarity 5
        // anywhere below 5, so the rare one comes out ahead in about one of ten direct
        // comparisons. Cards are taken from a sorted list, so a pack has no duplicates, and it is
        // smaller than its size if the album has too few cards.
        List<CardViewData> cards =
        [
            .. album.SetsInOrder.SelectMany(static set => set.CardsData.Values)
                .OrderBy(static card => Random.Shared.NextSingle() * card.Rarity)
                .Take(pack.Size),
        ];
        cards.ForEach(static card => Give(card, card.Amount + 1));
        foreach (var set in album.SetsData.Values)
            set.CollectedCards.Value = CardsDataUtility.GetSetUniqueCollectedCards(set);
        return (pack, [.. cards.Select(static card => card.Id)]);
    }

    /// <summary>
    /// Walks diagonally, so that sets and cards both vary: item 0 is the first card of the first
    /// set, item 1 the second card of the second set. Sets and friends wrap around but the card
    /// index does not, so count must stay within the cards of the sets it reaches.
    /// </summary>
    public static IReadOnlyList<ReceivedPopUpPayload> Received(int count)
    {
        var sets = Make().SetsInOrder;
        return [.. Enumerable.Range(0, count).Select(i =>
        {
            var card = sets[i % sets.Count].CardsInOrder[i];
            Give(card, 1);
            return new ReceivedPopUpPayload(card, Friends[i % Friends.Count], sets[i % sets.Count].SetColor);
        })];
    }

    public static AlbumCompletePopupData Complete(CompletionPopupType type)
    {
        var album = Make();
        // The first set is the one that Make fills completely.
        var set = album.SetsInOrder[0];
        ContentBundle.Open(Content("bundles", Season + "Popups")).MakeKnown();
        return type == CompletionPopupType.SetCompleted
            ? new(RewardKey: "", set.Rewards, new(), AlbumThemeImage: null, set, type, set.SetId)
            : new(
                RewardKey: "", album.Prize, Read(),
                new ResourceAsset($"sprites/{CardsLiveOpConst.AlbumCompleteThemeImage}"), SetViewData: null, type, Season);
    }

    private static (CardViewData Card, Color Color) Find(AlbumViewData album, string id)
    {
        var set = album.SetsData.Values.First(set => set.CardsData.ContainsKey(id));
        return (set.CardsData[id], set.SetColor);
    }

    /// <summary>
    /// Keeps IsExists in step with the amount. It leaves the set's count alone, which is up to the
    /// caller.
    /// </summary>
    private static void Give(CardViewData card, int amount)
    {
        card.Amount = amount;
        card.IsExists = amount > 0;
    }
    private static string Content(params string[] path) => Path.Combine([GameHost.Current.Part<GameFolders>().Content, .. path]);

    private static CardsLiveOpData Read() =>
        JObject.Parse(File.ReadAllText(Content("events", Season + ".json")).Replace("\"@start\"", "0").Replace("\"@end\"", "0")
            .Replace("\"@rounds\"", "3").Replace("\"@round\"", "1"))["data"]!.ToObject<CardsLiveOpData>()!;

    /// <summary>The names of its cards lie beside them.</summary>
    private static SeasonalAlbumSetsColorsRegistry ReadColors()
    {
        var bundle = ContentBundle.Open(Content("bundles", Season + "Generic"));
        bundle.MakeKnown();
        return (SeasonalAlbumSetsColorsRegistry)new BundledSetColors().Make("", bundle.EntryOf(CardsLiveOpConst.SetsColorsAsset)!);
    }
}
