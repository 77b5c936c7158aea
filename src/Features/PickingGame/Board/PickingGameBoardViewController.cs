/*
 * Builds the wall of one stage from its config and plays out what the caller reports: which tile
 * breaks and which treasure is found. Initialize must come first, since ShowBoard and
 * GetItemForTutorial read the view data it stores. BreakTile runs the hammer, opens the tile and
 * passes a found treasure to the box. Between stages LeaveStage fades the wall out, and EnterStage
 * rebuilds it through ShowBoard and fades it in. The list of treasures not yet found is shared:
 * BreakTile shortens it, Stir picks from it, and its count tells when the last one is found.
 */
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>Shows the wall and the treasures behind it, as the rules have decided.</summary>
public sealed class PickingGameBoardViewController : Component
{
    /// <summary>How long a new wall, its box and its heading take to appear.</summary>
    public const float EnterSeconds = 0.45f;

    private const float DelayBeforeRevealItem = 0.35f, DelayBeforeRevealLastItem = 0.1f, DelayBeforeBreakRemainingTiles = 0.1f, WaveSeconds = 0.045f;
    private const float Margin = 14, LargestTile = 290, SecondsBetweenStirs = 2.6f;

    private readonly List<PickingGameBoardTileComponent> _tiles = [];
    private readonly List<PickingGameBoardItemComponent> _boardItems = [];
    private readonly PickingGameItemsAreaViewController _itemsArea;
    private readonly SceneObject _ground, _lights, _crumbs, _items, _shades, _wall, _hammers, _treasure;
    private readonly ParticleSystem _sparkles = Sparkles(900);
    private readonly ScenarioBase _completeBoard, _completeAllStages;
    private readonly Vector2 _room;
    private PickingGameViewData _pickingGameViewData = null!;
    private string _eventId = "";
    private int _stirs;
    private ILogger? _logger;

    public PickingGameBoardViewController(float width, float height, PickingGameItemsAreaViewController itemsArea)
    {
        _itemsArea = itemsArea;
        _room = new Vector2(width - 2 * Margin, height - 2 * Margin);
        SceneObject rays;
        // Tiles and shades fade with _wall, whereas ground, crumbs and treasures are its siblings
        // and stay when LeaveStage fades it.
        Group(width, height,
            _ground = PickingGameArt.GroundOf(width, height), _lights = Group(width, height),
            _crumbs = Group(width, height), _items = Group(width, height),
            _wall = Group(width, height, _shades = Group(width, height)), _hammers = Group(width, height),
            _treasure = Group(0, 0, rays = Rays(520), Glow(900), Icon("chestOpen", 470).At(0, 0), Twinkles(760, 560)).At(0, 0).Off())
            .Stays().With(this);
        SceneObject.Add(_sparkles);
        SceneObject.Add(new NowAndThen(SecondsBetweenStirs, Stir));
        _lights.Add(new Mask { Radius = 38 });
        rays.Add(new Floating(0, 24, swing: 180));
        _completeBoard = [Meanwhile(Sound(SoundFxType.ShineButtonGift)), Call(_sparkles.Play), Pulse(_ground, 1.06f, 0.3f)];
        _completeAllStages = [Meanwhile(Sound(SoundFxType.Win)), Pop(_treasure, 0.5f)];
    }

    public void Initialize(string eventId, int stageIndex, PickingGameViewData pickingGameViewData, ILogger? logger)
    {
        _eventId = eventId;
        _pickingGameViewData = pickingGameViewData;
        _logger = logger;
        ShowBoard(stageIndex, pickingGameViewData.BrokenTiles, pickingGameViewData.RevealedItemsId);
    }

    /// <summary>Breaks a tile. If that uncovers a treasure, completes when the treasure is in the box.</summary>
    /// <param name="shouldAnimateBreak">Whether the hammer strikes it first. In the tutorial, it breaks at once.</param>
    public async Task BreakTile(int x, int y, string? revealedItemsId, bool shouldAnimateBreak)
    {
        if (_tiles.Find(tile => tile.X == x && tile.Y == y) is not { } tile)
        {
            _logger?.Error($"Failed to find tile with x:{x} y:{y}", MiniGameLiveOpController.Tag);
            return;
        }
        if (shouldAnimateBreak)
            await BreakTileWithHammer(tile);
        tile.BreakTile();
        if (_boardItems.Find(item => item.LiesUnder(x, y)) is { } laidOpen)
            laidOpen.IsLaidOpen = true;
        if (revealedItemsId == null)
            return;
        if (_boardItems.Find(item => item.Id == revealedItemsId) is not { } found)
        {
            _logger?.Error($"Failed to find item with id {revealedItemsId}", MiniGameLiveOpController.Tag);
            return;
        }
        // Taken out before the next await, so Stir can't pick it in flight and the count covers
        // just those left. From here the box has to destroy it, which RevealItem does after the
        // flight; ShowBoard no longer would.
        _boardItems.Remove(found);
        await PickingGameArt.Run(Meanwhile(Sound(SoundFxType.ShineButtonGift)), Pulse(found.SceneObject, 1.35f, 0.3f));
        if (_boardItems.Count > 0)
        {
            await _itemsArea.RevealItem(found, DelayBeforeRevealItem);
            return;
        }
        await Wait.Seconds(DelayBeforeBreakRemainingTiles, Token);
        // Not awaited, so the wave and the last flight run side by side; the returned task waits
        // for the flight alone.
        BreakRemainingTiles().Forget();
        // The player knows that it was the last one, and waits for the prize.
        await _itemsArea.RevealItem(found, DelayBeforeRevealLastItem);
    }

    /// <summary>The old wall goes.</summary>
    public async Task LeaveStage()
    {
        await _completeBoard.ExecuteCommandsSafe();
        await PickingGameArt.Run(Fade(_wall, 0, 0.2f));
        // Throws if the token was cancelled meanwhile, so that a caller awaiting this task doesn't
        // go on to EnterStage.
        Token.ThrowIfCancellationRequested();
    }

    /// <summary>The next wall drops in.</summary>
    public Task EnterStage(int stageIndex)
    {
        // Built while the wall is still faded out by LeaveStage. The empty lists mean that no tile
        // is broken and no treasure found.
        ShowBoard(stageIndex, [], []);
        return PickingGameArt.Run(Meanwhile(Fade(_wall, 1, 0.2f)), ComeFrom(_wall, y: 500, seconds: EnterSeconds));
    }

    /// <summary>After the last wall the ground stays open, with a chest for all that was found.</summary>
    public Task CompleteAllStages() => _completeAllStages.ExecuteCommandsSafe();

    /// <summary>The tiles at which the tutorial points: both tiles over a treasure that is two tiles high.</summary>
    public List<PickingGameBoardTileComponent> GetItemForTutorial()
    {
        var kind = _pickingGameViewData.ItemsConfig.Find(static kind => kind is { Width: 1, Height: 2 });
        return _boardItems.Find(item => item.Kind == kind) is { } item ? _tiles.FindAll(tile => item.LiesUnder(tile.X, tile.Y)) : [];
    }

    private void ShowBoard(int stageIndex, List<PickingGameRevealedTileData> broken, List<string> revealedItemsId)
    {
        var stage = _pickingGameViewData.BoardsConfig[stageIndex];
        // The largest square tile that fits both ways, up to LargestTile: a room of 972 by 1172
        // and 6 by 6 tiles give min(290, 162, 195.3) = 162. The ground is then 6 * 162 + 28 = 1000
        // wide.
        var size = MathF.Min(LargestTile, MathF.Min(_room.X / stage.Width, _room.Y / stage.Height));
        Placing.RectOf(_ground).SizeDelta = Placing.RectOf(_lights).SizeDelta = new Vector2(stage.Width, stage.Height) * size
            + new Vector2(2 * Margin);
        // Shades, crumbs and glows hang in other layers than their tile or treasure, so destroying
        // the tile or treasure alone would leave them behind.
        foreach (var former in _tiles.SelectMany(static tile => new[] { tile.SceneObject, tile.Shade, tile.Crumbs })
            .Concat(_boardItems.SelectMany(static item => new[] { item.SceneObject, item.Glow })))
            former.Destroy();
        _tiles.Clear();
        _boardItems.Clear();
        foreach (var item in stage.StageItemDataList!.Where(item => !revealedItemsId.Contains(item.UniqueId)))
        {
            var kind = _pickingGameViewData.KindOf(item);
            var shown = new PickingGameBoardItemComponent(item, kind, size);
            shown.IsLaidOpen = broken.Exists(tile => shown.LiesUnder(tile.X, tile.Y));
            _boardItems.Add(shown);
            // X and Y name the upper left tile, so the middle is further in: a width of 2 at X 3
            // gives 3.5, between columns 3 and 4.
            _items.Add(Put(shown, item.X + (kind.Width - 1) / 2f, item.Y + (kind.Height - 1) / 2f).SceneObject);
            var middle = Placing.RectOf(shown).AnchoredPosition;
            _lights.Add(shown.Glow.At(middle.X, middle.Y));
        }
        for (var y = 0; y < stage.Height; y++)
        {
            // The half row takes the depth at the row's middle and keeps it below 1, so that At
            // stays within its array. Of six rows, 0 and 1 get the first layer, 2 and 3 the
            // second, 4 and 5 the third.
            var layer = PickingGameLayer.At((y + 0.5f) / stage.Height);
            for (var x = 0; x < stage.Width; x++)
            {
                var tile = new PickingGameBoardTileComponent(_eventId, stageIndex, x, y, size, layer, broken.Contains(new(x, y)));
                _tiles.Add(tile);
                _wall.Add(Put(tile, x, y).SceneObject);
                var place = Placing.RectOf(tile).AnchoredPosition;
                _shades.Add(tile.Shade.At(place.X, place.Y));
                _crumbs.Add(tile.Crumbs.At(place.X, place.Y));
                // Needs the treasures to be placed already. A tile over one of them gets no
                // crumbs; a treasure that is in the box doesn't count.
                if (!_boardItems.Exists(item => item.LiesUnder(tile.X, tile.Y)))
                    tile.Crumbs.Add(PickingGameArt.Crumbs(layer, isTurned: (x + y) % 2 == 1));
            }
        }

        // Turns column and row into canvas units around the middle, with row 0 at the top since y
        // grows upward. With six columns of 162, column 0 lies at -405 and column 5 at 405.
        T Put<T>(T part, float x, float y) where T : Component => part.At((x - (stage.Width - 1) / 2f) * size, ((stage.Height - 1) / 2f - y) * size);
    }

    /// <summary>Now and then a treasure wobbles that lies partly open. The prime is larger than any number of them, so each has its turn.</summary>
    private void Stir()
    {
        var open = _boardItems.FindAll(static item => item.IsLaidOpen);
        if (open.Count > 0)
            open[_stirs++ * 101 % open.Count].Wobble();
    }

    /// <summary>The hammer comes from the upper right, like a hand.</summary>
    private async Task BreakTileWithHammer(PickingGameBoardTileComponent tile)
    {
        var place = Placing.RectOf(tile).AnchoredPosition;
        SceneObject hammer = Icon("hammer", 210).At(place.X + 74, place.Y + 62);
        _hammers.Add(hammer);
        // Draws back, then strikes. The hammer's leaving isn't awaited, so the tile breaks at the
        // strike while the hammer still fades.
        await PickingGameArt.Run(Turn(hammer, -38, 0.09f), Turn(hammer, 74, 0.08f));
        GoAway(hammer).Forget();
    }

    private static async Task GoAway(SceneObject hammer)
    {
        await PickingGameArt.Run(Turn(hammer, -20, 0.1f), Fade(hammer, 0, 0.12f));
        hammer.Destroy();
    }

    /// <summary>Breaks the remaining tiles in a wave from the middle. These cost no hammers.</summary>
    private async Task BreakRemainingTiles()
    {
        // Rings are 100 units wide. With 6 by 6 tiles of 162, the four inner ones lie about 115
        // from the middle, so they form ring 1 and break first. The rings are settled before the
        // first pause; a tile broken since then ignores the second call.
        foreach (var ring in _tiles.Where(static tile => !tile.IsTileBroken)
            .GroupBy(static tile => (int)(Placing.RectOf(tile).AnchoredPosition.Length() / 100))
            .OrderBy(static ring => ring.Key))
        {
            foreach (var tile in ring)
                tile.BreakTile();
            await Wait.Seconds(WaveSeconds, Token);
        }
    }
}
