/*
 * Shows the treasures of a stage as slots in a box and receives those found on the board.
 * Initialize comes first, for it stores the view data that ShowCollectionBox reads; EnterStage
 * builds the box anew with nothing found. RevealItem lets a treasure fly to its slot, destroys it
 * and turns the slot from shadow to card, which lowers Missing. ShowCollectionBox also sets
 * _scale, which the flight needs for the size at landing.
 */
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>A treasure's place in the box: a shadow until it is found.</summary>
public sealed class PickingGameCollectionItemComponent : Component
{
    private readonly SceneObject _hidden, _found, _tick;

    public PickingGameCollectionItemComponent(PickingGameStageItemData item, float width, float height, bool isRevealed)
    {
        Id = item.UniqueId;
        Group(width, height,
            _hidden = Glass(width, height, PickingGameArt.Shadow(Picture(item.Id, width, height))),
            _found = Card(Gold, width, height,
                Glow(MathF.Min(width, height) * 1.3f).At(0, 0), Picture(item.Id, width, height), Twinkles(width, height, 3),
                _tick = Icon("check", MathF.Min(50, MathF.Min(width, height) / 2)).Corner(Vector2.UnitX, -16, -16)))
            .With(this);
        // One of the two is shown, never both; the tick belongs to _found and appears with it.
        _hidden.Active = !isRevealed;
        _found.Active = isRevealed;
        IsFound = isRevealed;
    }

    public string Id { get; }
    public bool IsFound { get; private set; }

    public void RevealItem()
    {
        // Set before the animation starts, so Missing is right at once.
        IsFound = true;
        ScenarioBase arrives = [Hide(_hidden), Meanwhile(Sound(SoundFxType.CoinArrived)), Pulse(_found), Pop(_tick, 0.2f)];
        arrives.ExecuteSafe();
    }

    private static Image Picture(string id, float width, float height)
    {
        var picture = Icon(id, 100).At(0, 0);
        Placing.RectOf(picture).SizeDelta = new Vector2(width, height) * 0.86f;
        return picture;
    }
}

/// <summary>The box above the wall, with the items that were found and those still to find. A tap explains it.</summary>
public sealed class PickingGameItemsAreaViewController : Component
{
    private static readonly PickingGameBoxRoom Room = new(MaxWidth: 1000, MaxHeight: 296, MaxUnitSize: 130, Spacing: 12);

    /// <summary>Two large treasures fit above each other.</summary>
    private static readonly PickingGameBoxRoom RoomForMany = Room with { MaxUnitSize = 66, Spacing = 8 };

    private readonly List<PickingGameCollectionItemComponent> _items = [];
    private readonly SceneObject _box, _itemsMovementHolder;
    private PickingGameViewData _pickingGameViewData = null!;
    private float _scale = 1;
    private ILogger? _logger;

    /// <param name="itemsMovementHolder">Above everything: there treasures fly.</param>
    public PickingGameItemsAreaViewController(SceneObject itemsMovementHolder)
    {
        _itemsMovementHolder = itemsMovementHolder;
        // The outer group keeps its size, while _box inside it is scaled and moved to fit the
        // slots.
        Pressable(Group(Room.MaxWidth, Room.MaxHeight, _box = Group(Room.MaxWidth, Room.MaxHeight)), "treasures", ShowItemsAreaTooltip)
            .SceneObject.With(this);
    }

    /// <summary>How many treasures the stage needs. There may be more behind its wall.</summary>
    public int Goal { private get; set; }

    /// <summary>The treasures that must still be found.</summary>
    public int Missing => Math.Max(Goal - _items.Count(static item => item.IsFound), 0);

    public void Initialize(int stageIndex, PickingGameViewData pickingGameViewData, ILogger? logger)
    {
        _pickingGameViewData = pickingGameViewData;
        _logger = logger;
        ShowCollectionBox(stageIndex, pickingGameViewData.RevealedItemsId);
    }

    public async Task RevealItem(PickingGameBoardItemComponent boardItem, float delayBeforeRevealItem)
    {
        if (_items.Find(slot => slot.Id == boardItem.Id) is not { } slot)
        {
            // Without a slot the treasure stays where it is, and the task completes normally.
            _logger?.Error($"Failed to find item with id {boardItem.Id}", MiniGameLiveOpController.Tag);
            return;
        }
        await Wait.Seconds(delayBeforeRevealItem, Token);
        // Changes its parent after the delay and keeps its place, so that it doesn't jump when the
        // flight begins.
        boardItem.SceneObject.SetParent(_itemsMovementHolder, keepPlace: true);
        // The slot's size is multiplied by _scale, since the box carries that scale and the flying
        // treasure has left for another parent. A slot of 130 by 260 at scale 0.8 and a treasure
        // of 162 by 324 give 104 / 162 = 0.64 both ways.
        var size = Placing.RectOf(slot).Size * _scale / Placing.RectOf(boardItem).Size;
        await boardItem.CollectItem(slot.Transform.Position, new Vector3(MathF.Min(size.X, size.Y)));
        boardItem.SceneObject.Destroy();
        slot.RevealItem();
    }

    public Task EnterStage(int stageIndex)
    {
        ShowCollectionBox(stageIndex, []);
        return PickingGameArt.Run(Pop(_box, PickingGameBoardViewController.EnterSeconds));
    }

    /// <summary>Shows the explanation of the box until the next touch.</summary>
    private void ShowItemsAreaTooltip()
    {
        if (Missing > 0)
            SignalBus.Get<ShowTooltipSignal>().Invoke(new(
                new AddressableAsset(GenericTextTooltip.Address),
                new GenericTextTooltipData(
                    Placing.RectOf(this), "PICKING_FIND", "Find {0:one more treasure|any # treasures}!", dynamicParams: Missing)));
    }

    private void ShowCollectionBox(int stageIndex, List<string> revealedItemsId)
    {
        foreach (var former in _items)
            former.SceneObject.Destroy();
        _items.Clear();
        var placed = _pickingGameViewData.BoardsConfig[stageIndex].StageItemDataList!;
        // Packs the same sizes into both rooms and keeps the one whose unit is larger after
        // shrinking. If the large unit must shrink to 0.5, it measures 65, and the small one wins
        // with 66 at scale 1. On a tie the first room stays.
        var sizes = placed.ConvertAll(_pickingGameViewData.KindOf).ConvertAll(static kind => (kind.Width, kind.Height));
        (var unit, (var places, _scale)) = new[] { Room, RoomForMany }
            .Select(room => (room.MaxUnitSize, Order: new PickingGameCollectionBoxOrderingItems(room).OrderItems(sizes)))
            .MaxBy(static choice => choice.MaxUnitSize * choice.Order.Scale);
        _box.Transform.LocalScale = new Vector3(_scale);
        // The columns may reach farther to one side.
        float EndOf(int item, int side) => places[item].X + side * sizes[item].Width * unit / 2;
        var items = Enumerable.Range(0, placed.Count);
        // Centres what the slots really cover: ends at -100 and 300 with scale 0.5 move the box by
        // -50. Min and Max throw on an empty sequence, so a stage without treasures gets 0.
        _box.At(placed.Count == 0 ? 0 : -_scale * (items.Min(item => EndOf(item, -1)) + items.Max(item => EndOf(item, 1))) / 2, 0);
        for (var i = 0; i < placed.Count; i++)
        {
            // The sizes are unscaled here, because _box already carries the scale. Index i means
            // the same treasure in placed, sizes and places.
            var slot = new PickingGameCollectionItemComponent(
                placed[i], sizes[i].Width * unit, sizes[i].Height * unit, revealedItemsId.Contains(placed[i].UniqueId));
            _items.Add(slot);
            _box.Add(slot.At(places[i].X, places[i].Y).SceneObject);
        }
    }
}
