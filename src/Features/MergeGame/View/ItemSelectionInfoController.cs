/*
 * Shows a line of text below the board, with the item's picture and name, what it becomes, and
 * buttons for its chain and for deleting it. CreateNewInfoText is the centre: it remembers the
 * tapped item, fills the pictures, picks a sentence and places the buttons. Without an item it
 * gives a hint towards the next wish instead, worked out by NextStep from the current board.
 * ShowMessage puts another sentence there, which later selections leave alone for half a second.
 */
using Logger.Services;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The text below the board: describes the tapped item, and what can be done with it.</summary>
internal sealed class ItemSelectionInfoController : Component
{
    private const float Height = 140;
    private const double SecondsToNotice = 0.5;

    /// <summary>Hints for the player, with a picture of the next wish.</summary>
    private static readonly (string Key, string Sentence) Merge = ("MERGE_EMPTY", "The animals dream of {0}! Drag two of a kind together!");

    /// <summary>For the first wish. Only new items fulfil one, not the seeds that are there from the beginning.</summary>
    public static readonly (string Key, string Sentence) Plant = ("MERGE_PLANT", "Tap the bag! The bunny wants a seed.");
    /// <summary>
    /// With no entity, GetElementLocalization takes its first case, the hint for the next wish.
    /// </summary>
    private static readonly MergeGameElementInfoData Nothing = new(Entity: null, IsMaxLevel: false);
    /// <summary>
    /// In these sentences {0} is the picture of the next wish, and {1} the name and picture of the
    /// item that holds what it is made of.
    /// </summary>
    private static readonly (string, string) Sow = ("MERGE_SOW", "The animals dream of {0}! Tap the bag!"),
        Open = ("MERGE_OPEN", "The animals dream of {0}! Tap this: {1}"),
        Make = ("MERGE_MAKE", "The animals dream of {0}! First make this: {1}"), Best = ("MERGE_ITEM_TOP", "It doesn’t get any better than this!");

    private readonly MergeGarden _garden;
    private readonly SceneObject _picture, _next, _arrow;
    private readonly LocalizedText _name, _sentence, _alone;
    private readonly Button _chain, _bin;
    /// <summary>
    /// Null if nothing or only a cell without an item is selected. The button callbacks rely on it
    /// being set, which holds because SetButtonStates shows the buttons only for a suitable item.
    /// </summary>
    private MergeGameEntity? _subject;
    /// <summary>
    /// Clock time of the last message. The initial value lies so far back that the first text is
    /// never held up.
    /// </summary>
    private double _toldAt = double.MinValue;

    public ItemSelectionInfoController(MergeGarden garden, float width, Action<MergeGameEntity> showChain)
    {
        _garden = garden;
        // The name and sentence leave 522 free: 126 on the left for the picture and 396 on the
        // right, where the arrow reaches 330 + 50 = 380 when the bin is shown.
        Card(Cream, width + 60, Height + 32, Group(width, Height,
            _picture = Group(110, 110).Left(0),
            _name = Label("", Ink, width - 522, align: -1).Left(126, 50),
            _sentence = Label("", SmallInk, width - 522, align: -1, lines: 2).Left(126, -26),
            _alone = Label("", Ink.At(50), width - 40, lines: 2).At(0, 0),
            _arrow = Icon("becomes", 50),
            _next = Group(90, 90),
            _chain = IconButton("info", () => showChain(_subject!), size: 112).Right(0),
            _bin = IconButton("bin", OnDeleteButtonClicked, Red, 112).Right(120)).At(0, 0)).With(this);
        SetDefaultText();
    }

    /// <summary>
    /// The labels are switched on or off before Say runs, because Say animates only the visible
    /// one.
    /// </summary>
    public void CreateNewInfoText(MergeGameElementInfoData info)
    {
        // This is only logged; the text is still updated as usual.
        if (info.Entity is { isCell: false, hasLocalization: false })
            CoreLogger.LogError("Could not update element info.", MergeGameEngineConst.Tag);
        _subject = info.Entity is { hasItemId: true } item ? item : null;
        var isSeen = _subject is { IsBox: false };
        // Stays null for boxes, for cells without an item and at the end of a chain; then the
        // arrow is hidden and its picture removed.
        var next = isSeen && _garden.Engine.Board.ChainDataProvider.TryGetNextItemInChain(_subject!.itemId.Id, out var better) ? better : null;
        Fill(_picture, isSeen ? _subject!.itemId.Id : null, 110);
        Fill(_next, next, 90);
        _name.SceneObject.Active = isSeen;
        _sentence.SceneObject.Active = isSeen;
        _alone.SceneObject.Active = !isSeen;
        // A refused tap also ends the selection. The reason for the refusal stays visible, since it matters more.
        if (GameHost.Current.Clock.UnscaledNow > _toldAt + SecondsToNotice)
        {
            var (key, sentence) = GetElementLocalization(info);
            Say(
                key, sentence, $"<sprite={_garden.PictureOf(_garden.OrdersController.Next?.Item)}>",
                Source is { } source ? _garden.NameWithPicture(source) : "");
        }
        if (isSeen)
            _garden.SetNameOf(_subject!.itemId.Id, _name);
        _arrow.Active = next != null;
        SetButtonStates();
    }

    public void SetDefaultText() => CreateNewInfoText(Nothing);

    /// <summary>Shows a message that isn't about an item, such as that the board is full.</summary>
    public void ShowMessage(string key, string sentence, params object[] values)
    {
        // The selection is cleared first, which shows the wide label. Its default hint may be
        // written too, but the message replaces it at once.
        SetDefaultText();
        _toldAt = GameHost.Current.Clock.UnscaledNow;
        Say(key, sentence, values);
    }

    private void Say(string key, string sentence, params object[] values)
    {
        // Both labels get the words, so a message that outlasts a change of selection can be read
        // in whichever label is visible then.
        foreach (var words in (LocalizedText[])[_sentence, _alone])
        {
            words.SetLocalization(key, sentence, values);
            if (words.SceneObject.Active)
                PartMotion.Of(words).Scale(1, 0.25f).From(new Vector2(0.92f)).Ease(Ease.OutBack);
        }
    }

    /// <summary>
    /// False as well when no wish is left.
    /// </summary>
    private bool IsFirstWish => _garden.OrdersController is { Next: { } next } wishes && wishes.PlaceOf(next) == 0;

    /// <summary>The chain of the next wish.</summary>
    private List<ChainItemData> Wished =>
        _garden.Engine.Board.ChainDataProvider.TryGetChainItemData(_garden.OrdersController.Next?.Item, out var chain) ? chain : [];

    /// <summary>The item that holds what the next wish is made of. Null if that comes from the bag.</summary>
    private string? Source => _garden.Engine.Board.ItemDataProvider.FindSource(Wished.FirstOrDefault()?.ItemId);

    /// <summary>
    /// A useful merge comes first. With free cells, only pairs from the wish's own chain count
    /// here, while a full board accepts any pair. Otherwise the source decides: without one the bag
    /// is suggested, with a free one on the board the player should tap it, and if there is none it
    /// must be made first.
    /// </summary>
    private (string Key, string Sentence) NextStep()
    {
        var wished = Wished;
        if (_garden.FindPair(
            item => (_garden.IsFull || wished.Exists(step => step.ItemId == item.itemId.Id)) && _garden.IsWorthMerging(item)) != null)
            return Merge;
        return Source is not { } source
            ? Sow : _garden.Engine.Board.Query.GetSpawnersEntities(item => item.IsFree && item.itemId.Id == source).Count > 0 ? Open : Make;
    }

    /// <summary>
    /// The first matching case wins, so the order matters: boxes and locked items are explained as
    /// such before it is asked what they contain or are worth, and the seed case comes late, just
    /// before the general one.
    /// </summary>
    private (string Key, string Sentence) GetElementLocalization(MergeGameElementInfoData info) => info.Entity switch
    {
        null or { isItem: false, IsFree: true } => _garden.OrdersController.IsFinished ? Best : IsFirstWish ? Plant : NextStep(),
        { IsBox: true } => ("MERGE_BLOCKED", "Merge something next to a hedge to clear it."),
        { IsLocked: true } => ("MERGE_LOCKED", "Drag its twin here to set it free."),
        { IsSpawner: true } => ("MERGE_SPAWNER", "Tap it! There’s something inside."),
        { isResource: true, isCollectable: true } => info.IsMaxLevel
            ? ("MERGE_TREASURE_TOP", "Double-tap to collect it.")
            : ("MERGE_TREASURE", "Double-tap to collect it, or merge two for more."),
        // One of the seeds that are there from the beginning.
        { hasItemId: true } item when IsFirstWish && item.itemId.Id == _garden.OrdersController.GetRequiredItemForFirstOrder() => Plant,
        _ => info.IsMaxLevel ? Best : ("MERGE_ITEM", "Merge two to make something better."),
    };

    private void SetButtonStates()
    {
        _chain.SceneObject.Active = _subject is { IsBox: false };
        var hasBin = _bin.SceneObject.Active = _subject is { IsFree: true, isRemovable: true };
        // Without the bin, the next item and the arrow move 120 to the right into its place. The
        // arrow stays 90 further in than the next item, which is that picture's width.
        _next.Right(hasBin ? 240 : 120);
        _arrow.Right(hasBin ? 330 : 210);
    }

    private void Fill(SceneObject place, string? itemId, float size)
    {
        // The loop relies on DestroyNow lowering ChildCount immediately; a delayed removal would
        // keep it running forever.
        while (place.ChildCount > 0)
            place.Child(0).DestroyNow();
        if (itemId != null)
            place.Add(Icon(_garden.PictureOf(itemId), size));
    }

    /// <summary>
    /// Only sends the request, addressed by engine id and board position; nothing is removed or
    /// redrawn here.
    /// </summary>
    private void OnDeleteButtonClicked() =>
        SignalBus.Get<MergeGameEngineSignals.Delete>().Invoke(_garden.Engine.EngineId, _subject!.position.Position);
}
