/*
 * Lays out a popup about one item: its level, the chain it belongs to, where the chain comes from
 * and what the item itself can produce. The constructor does all of this once from the engine's
 * data providers, and Steps draws both the chain and the produced items as cards. The popup's
 * height is calculated from the number of rows, so each added section must also raise rows or
 * foot. Leave destroys the popup.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Shows an item's whole chain and what it pays. Items that the player hasn't made yet are only shadows.</summary>
internal sealed class MergeChainItemInfoPopupView : Component
{
    private const int InRow = 4;
    private const float Step = 196, Gap = 26, HeaderHeight = 400;

    public MergeChainItemInfoPopupView(MergeGarden garden, string? id)
    {
        // An item without a chain is shown as a chain of one, so chain[0] exists below.
        var chain = garden.Engine.Board.ChainDataProvider.TryGetChainItemData(id, out var steps)
            ? steps.ConvertAll(static step => step.ItemId) : [id];
        var (title, level) = (PopupTitle(), Label("", LargeInk, 800));
        garden.SetNameOf(id, title);
        var (key, sentence) = garden.Engine.Board.ChainDataProvider.IsMaxLevelItem(id)
            ? ("MERGE_LEVEL_TOP", "Level {0}: it doesn’t get any better!")
            : ("MERGE_LEVEL", "Level {0}");
        level.SetLocalization(key, sentence, garden.Engine.EngineAnalyticsDataProvider.GetItemLevel(id));
        var column = Column(30, level, Steps(garden, chain, id, isChain: true));
        var (rows, foot) = (RowsOf(chain), 190f);
        // The source is looked up for the chain's first item, since the later ones are made by
        // merging.
        if (garden.Engine.Board.ItemDataProvider.FindSource(chain[0]) is { } source)
        {
            var (words, name) = (Label("", LargeInk, 860), Hugging(Label("", LargeInk, 0), 640));
            words.SetLocalization("MERGE_SOURCE", "Find more {0} here:", $"<sprite={garden.PictureOf(chain[0])}>");
            garden.SetNameOf(source, name);
            column.Add(Column(8, words, Row(18, Icon(garden.PictureOf(source), 130), name)));
            // Makes room for the source's words and picture, which aren't counted in rows.
            foot += 230;
        }
        // Only an enabled spawner lists its items. Other spawn types get no second set of cards.
        if (garden.Engine.Board.ItemDataProvider.Find(id)?.SpawnCapability is { Enabled: true, Type: SpawnerType.Spawner } inside)
        {
            var items = inside.Items.ConvertAll(static stock => stock.ItemId);
            column.Add(Steps(garden, items, id, isChain: false));
            rows += RowsOf(items);
        }
        // For example, a chain of 8 without a source or spawned items takes 2 rows: 400 + 190 + 2
        // * (196 + 26) = 1034.
        Group(
            0, 0, Shade(),
            Popup(
                title, HeaderHeight + foot + rows * (Step + Gap), Leave,
                GardenBed(HeaderHeight, OnPath(Icon(garden.PictureOf(id), 256).SceneObject), Twinkles(760, 200)),
                column.Top(HeaderHeight + 40)))
            .Fill()
            .With(this);
    }

    [Sample("mergeChain")]
    public static SceneObject OfABasket() => Screen(new MergeChainItemInfoPopupView(SampleGarden.Grown(150), "gardenBasket"));

    [Sample("mergeChainFromABasket")]
    public static SceneObject FromABasket() => Screen(new MergeChainItemInfoPopupView(SampleGarden.Grown(150), "petal"));

    /// <summary>
    /// Rounds up to whole rows: 4 items give (4 + 3) / 4 = 1, 5 items give 2, and none give 0.
    /// </summary>
    private static int RowsOf(List<string?> items) => (items.Count + InRow - 1) / InRow;

    private void Leave() => SceneObject.Destroy();

    private static SceneObject Steps(MergeGarden garden, List<string?> items, string? chosen, bool isChain)
    {
        // The width is 4 * 196 + 90 = 874. Four cards with three gaps need 862, so a fifth wraps
        // to the next row, as RowsOf expects.
        var steps = Group(Step * InRow + 90, 0);
        steps.Add(new LayoutGroup { Flow = Flow.Wrap, Gap = new Vector2(Gap), FitsHeight = true });
        foreach (var (index, item) in items.Index())
        {
            var isKnown = garden.IsKnown(item);
            var picture = isKnown ? Icon(garden.PictureOf(item), 160) : FutureIcon(garden.PictureOf(item), 160);
            // The chosen item is highlighted only in its own chain, not among the items it
            // produces.
            var card = Card(isChain && item == chosen ? Mint : Cream, Step, Step, picture);
            // An unknown item keeps its prize to itself as well as its picture.
            if (isKnown)
                card.Add(Label(MergeGameEngineViewUtils.AmountOfOnlyPrize(garden.Engine.Board.ItemDataProvider.Find(item)), Number, Step).Bottom(8));
            // The arrow points to the next step, so the last card has none, and neither have
            // produced items, which don't follow from one another.
            if (isChain && index < items.Count - 1)
                card.Add(Icon("becomes", 50).Right(-38));
            steps.Add(card);
        }
        return steps;
    }
}
