/*
 * Draws the merge board and turns taps and drags on it into signals for the engine. The pointer
 * methods translate a position into a place and invoke a signal; the answer comes back through the
 * board's events, to which Hear subscribes. Its handlers mostly leave notes in _origins, _exits
 * and _results. When a simulation ends, Show brings the views in _boardElements in line with the
 * data, picks each animation from these notes, and then clears them. Within Show, items are
 * created and thrown before others are deleted, because a basket that goes reads the times that
 * the throws left in _departures.
 */
using Logger.Services;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>
/// The visible board. Whenever the rules have run, it compares itself with the data, and shows which items have appeared, disappeared or
/// moved. The messages of the rules only tell where items come from, and how.
/// </summary>
internal sealed class MergeGameBoardView : GameView, IPressTarget, IClickTarget, IDragTarget
{
    /// <summary>
    /// A second tap on the same place within DoubleTapSeconds is a double tap. One that comes
    /// later, but within SlowTapSeconds, is taken as a failed attempt and can start the lesson with
    /// the hand.
    /// </summary>
    private const float LargestCell = 156, Margin = 12, DoubleTapSeconds = 0.3f, SlowTapSeconds = 4,
        SecondsBetweenThrown = 0.12f, SecondsBetweenVisits = 6, VisitSeconds = 2.4f;

    private static readonly Look Soil = Look.Of("soil", "DDB277", "C99A58", "A8783A", "A8783A");
    private static readonly Look Light = Look.Of("bedLight", "EBD5A8", "FFFDF4", "E8CE9C", "B98A4C");
    private static readonly Look Plain = Look.Of("bedPlain", "DFC28E", "FBE9C4", "E0C088", "B18042");

    private readonly MergeGameEngineController _engine;
    private readonly MergeBoard _board;
    private readonly int _rows, _columns;
    private readonly float _cell;
    /// <summary>
    /// Beds stay for the whole life of the view. Hedges are there only for places that are still
    /// closed: ShowHedge removes an entry as soon as its cell opens, so a key in _hedges also means
    /// "covered".
    /// </summary>
    private readonly Dictionary<BoardElementPosition, SceneObject> _beds = [], _hedges = [];
    /// <summary>
    /// The views by the id of their entity. An entry goes as soon as its item is gone from the
    /// data, even if the picture is still playing its farewell.
    /// </summary>
    private readonly Dictionary<int, MergeGameItemView> _boardElements = [];
    /// <summary>
    /// Where new items come from, by id, and the basket that threw them, or null for the producer.
    /// Written by the board's events, read when the view is created, and valid for a single Show.
    /// </summary>
    private readonly Dictionary<int, (Vector2 Point, MergeGameEntity? Spawner)> _origins = [];
    /// <summary>
    /// The points to which disappearing items move, by id: the result of their merge, or their own
    /// place if they were collected.
    /// </summary>
    private readonly Dictionary<int, Vector2> _exits = [];

    /// <summary>The time at which the next item can leave a place that throws out several.</summary>
    private readonly Dictionary<Vector2, float> _departures = [];
    /// <summary>
    /// The ids of items that were made by merging since the last Show.
    /// </summary>
    private readonly HashSet<int> _results = [];
    private readonly SceneObject _ground, _hedgerow, _things, _boardSelector, _lockedSelector, _twin, _hedgehog;
    private readonly ParticleSystem _sparkles, _leaves;

    /// <summary>Shows how quickly the second tap must follow.</summary>
    private readonly TutorialHandController _hand = new();
    private readonly ScenarioBase _tapTwice;
    private int _visits;

    /// <summary>Where the hedgehog looks out, as long as it isn't startled.</summary>
    private BoardElementPosition? _visited;
    /// <summary>
    /// _held is the item under the player's finger. On release it becomes _dropped until the next
    /// Show, so that Show returns it to a place even if that place hasn't changed.
    /// </summary>
    private MergeGameItemView? _held, _dropped;
    /// <summary>
    /// Null after a double tap, so that a third quick tap counts as a first one again.
    /// </summary>
    private (BoardElementPosition Place, double Time)? _lastTap;

    /// <summary>
    /// Every cell gets a bed and a hedge first, and the closing call of Show takes the hedges off
    /// the open cells. At that time there are no notes yet, so the items simply stand at their
    /// places.
    /// </summary>
    public MergeGameBoardView(MergeGameEngineController engine, float width, float height)
    {
        _engine = engine;
        _board = engine.Board;
        // The size of the grid comes from the largest indices, so the board may have holes, but it
        // needs at least one cell: Max throws on an empty list.
        var places = _board.Query.GetAllCellEntities().ConvertAll(static cell => cell.position.Position);
        _rows = places.Max(static place => place.Row) + 1;
        _columns = places.Max(static place => place.Column) + 1;
        // Both directions must fit, and the margin is needed on both sides. With a width of 900
        // and 7 columns, (900 - 24) / 7 gives about 125; a wide board with few columns stops at
        // 156.
        _cell = MathF.Min(LargestCell, MathF.Min((width - 2 * Margin) / _columns, (height - 2 * Margin) / _rows));
        _sparkles = Sparkles(160);
        _leaves = Sparkles(220);
        _boardSelector = Card(Look.Of("chosen", "FFEFA0", "FFD24E", "D98A10", "F2A51A"), _cell, _cell).Off();
        _lockedSelector = Frame(Gold, _cell, _cell).Off();
        _twin = Group(_cell * 1.5f, _cell * 1.5f, Card(Gold, _cell, _cell).At(0, 0), Twinkles(_cell, _cell)).Off();
        // Later parts are drawn over earlier ones: the marks lie above the hedges but below the
        // items, and the hand is on top of everything.
        var frame = Board(Soil, _columns * _cell + 2 * Margin, _rows * _cell + 2 * Margin,
            _ground = Group(0, 0), _hedgerow = Group(0, 0), _boardSelector, _lockedSelector, _twin, _things = Group(0, 0),
            Group(0, 0).With(_leaves), Group(0, 0).With(_sparkles), _hand.Off());
        // The frame itself catches the pointer, so that places without an item can be tapped too.
        frame.Get<Image>()!.RaycastTarget = true;
        frame.Stays().With(this);
        places.ForEach(InitializeCell);
        _hedgerow.Add(_hedgehog = Icon("hedgehog", _cell * 0.74f).SceneObject.Off());
        SceneObject.Add(new NowAndThen(SecondsBetweenVisits, () => LookOut().Forget()));
        // Shows the double tap two times, with a pause between. TwoTaps is called anew for each,
        // so each has its own commands.
        _tapTwice = [Steps.Show(_hand), .. TwoTaps(), Steps.Pause(0.6f), .. TwoTaps(), Steps.Pause(0.4f), Steps.Hide(_hand)];
        Hear(_board.Actions);
        Show();
    }

    /// <summary>The button of the producer, which throws new items onto the board.</summary>
    public SceneObject? Producer { get; set; }

    /// <summary>
    /// Any touch ends the lesson, so that the hand doesn't cover what the player is doing.
    /// </summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        _tapTwice.CancelExecution();
        _hand.Deactivate();
    }

    public void OnPointerUp(PointerEvent pointer) { }

    /// <summary>
    /// Each tap on a cell sends Click, the second of a double tap too; DoubleClick comes in
    /// addition to it.
    /// </summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (GetBoardPositionFromPointer(pointer.Position, pointer) is not { } place)
            return;
        SignalBus.Get<MergeGameEngineSignals.Click>().Invoke(_engine.EngineId, new ClickData(place, ClickSource.Player));
        Refuse(place);
        // Unscaled time, so that the pace of the game doesn't change how quickly the player has to
        // tap.
        var now = GameHost.Current.Clock.UnscaledNow;
        // A tap on another place, or one without a predecessor, gets an endless pause, and so is
        // neither a double tap nor a slow one.
        var pause = _lastTap is { } last && last.Place == place ? now - last.Time : double.MaxValue;
        var isSecond = pause < DoubleTapSeconds;
        _lastTap = isSecond ? null : (place, now);
        if (isSecond)
            SignalBus.Get<MergeGameEngineSignals.DoubleClick>().Invoke(_engine.EngineId, place);
        else if (pause < SlowTapSeconds && _board.Query.GetItemEntityByPosition(place) is { IsFree: true, isResource: true, isCollectable: true })
            ShowTwoTaps(place);
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        // Takes the place where the press began: by the time a drag is recognized, the pointer may
        // already be over a neighbour.
        if (GetBoardPositionFromPointer(pointer.PressPosition, pointer) is not { } place
            || _board.Query.GetItemEntityByPosition(place) is not { IsFree: true } item)
            return;
        _held = _boardElements[item.id.Id];
        SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke(_engine.EngineId, new DragData(place, EndPosition: null));
        _held.PlayDragStartScenario();
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (_held is not { Place: { } start })
            return;
        _held.Follow(PointAt(pointer.Position, pointer) + new Vector2(0, 30));
        // There is no target over the item's own place, over a place without an item, or beside
        // the board. Without a target the golden frame stays off.
        var target = GetBoardPositionFromPointer(pointer.Position, pointer) is { } place && place != start
            ? _board.Query.GetItemEntityByPosition(place) : null;
        _twin.Active = target != null && _board.MergeController.CanMerge(_board.Query.GetItemEntityByPosition(start), target);
        if (_twin.Active)
            Put(_twin, target!.position.Position);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        _twin.Active = false;
        if (_held is not { Place: { } start })
            return;
        // Must be set before the signal is sent, as Show may run while the signal is being
        // handled, and it both reads and clears _dropped.
        _dropped = _held;
        _held = null;
        SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke(
            _engine.EngineId, new DragData(start, GetBoardPositionFromPointer(pointer.Position, pointer)));
    }

    /// <summary>Returns the view of an item, for things that point at it.</summary>
    public SceneObject? Find(MergeGameEntity item) => _boardElements.GetValueOrDefault(item.id.Id)?.Part;

    /// <summary>Returns a place for things that fly on from it. The item itself may already be merged.</summary>
    public SceneObject BedAt(BoardElementPosition place) => _beds[place];

    /// <summary>
    /// Light and plain beds alternate like a chessboard. The hedge pictures repeat every four
    /// columns and shift by two from row to row: row 1, column 3 gives 5 % 4, so gardenHedge1.
    /// </summary>
    private void InitializeCell(BoardElementPosition place)
    {
        var ground = Group(_cell - 8, _cell - 8);
        ground.Add(new Image { Sprite = Surfaces.Sunk((place.Row + place.Column) % 2 == 0 ? Light : Plain, 34), Mode = ImageMode.Sliced });
        _ground.Add(ground);
        Put(ground, place);
        _beds.Add(place, ground);
        SceneObject hedge = Icon($"gardenHedge{(place.Row * 2 + place.Column) % 4}", _cell * 1.06f);
        _hedgerow.Add(hedge);
        Put(hedge, place);
        _hedges.Add(place, hedge);
    }

    /// <summary>
    /// The handlers are kept in variables because the same delegates must be removed at the end.
    /// Whoever adds an event here has to add its removal below as well, or the board would go on
    /// calling a view that has ended.
    /// </summary>
    private void Hear(MergeGameEngineActions board)
    {
        Action<ProduceData> produced = produced => _origins[produced.ProducedEntity.id.Id] = (PointOf(produced.Producer), null);
        Action<SpawnData> spawned = spawned =>
        {
            var spawner = spawned.SpawnerEntity;
            // A new item may be used up before the board is shown again.
            if (!_boardElements.ContainsKey(spawner.id.Id))
                ShowItem(spawner);
            // The spawner's view exists by now, and Throw relies on that when it looks it up.
            spawned.SpawnedEntities.ForEach(item => _origins[item.id.Id] = (PointOf(spawner), spawner));
        };
        Action<MergeGameEntity> collected = item =>
        {
            // The reward rises from this place.
            _exits[item.id.Id] = PointOf(item);
            Sound(SoundFxType.CoinAppear);
        };
        Action<MergeGameEntity> removed = static _ => Sound(SoundFxType.ShuffleSound);
        Action<HintActivatedData> hinted = pair =>
        {
            // Each of the two gets the way to the other, so the second one gets the opposite
            // direction.
            var way = PointOf(pair.Entity2) - PointOf(pair.Entity1);
            _boardElements.GetValueOrDefault(pair.Entity1.id.Id)?.ActivateHint(way);
            _boardElements.GetValueOrDefault(pair.Entity2.id.Id)?.ActivateHint(-way);
        };
        Action<HintDeactivatedData> calm = pair => pair.Entities.ForEach(item => _boardElements.GetValueOrDefault(item.id.Id)?.DeactivateHint());
        Action<MergeGameEntity> full = _ => PartMotion.Of(SceneObject).Offset(Vector2.Zero, 0.5f).From(new Vector2(26, 0)).Ease(Ease.OutElastic);
        board.EntityProduced += produced;
        board.EntitiesSpawned += spawned;
        board.EntitiesMerged += OnMerged;
        board.ResourceEntityCollected += collected;
        board.EntityRemoved += removed;
        board.HintActivated += hinted;
        board.HintDeactivated += calm;
        board.BoardFullAlert += full;
        board.SimulationEnded += Show;
        AtEnd(() =>
        {
            board.EntityProduced -= produced;
            board.EntitiesSpawned -= spawned;
            board.EntitiesMerged -= OnMerged;
            board.ResourceEntityCollected -= collected;
            board.EntityRemoved -= removed;
            board.HintActivated -= hinted;
            board.HintDeactivated -= calm;
            board.BoardFullAlert -= full;
            board.SimulationEnded -= Show;
        });
    }

    private void OnMerged(MergeData merge)
    {
        _results.Add(merge.Result.id.Id);
        // Both merged items move into the place of the result.
        _exits[merge.Entity1.id.Id] = _exits[merge.Entity2.id.Id] = PointOf(merge.Result);
    }

    private void Show()
    {
        foreach (var cell in _board.Query.GetAllCellEntities())
            ShowHedge(cell);
        var items = _board.Query.GetAllItemsEntities();
        foreach (var item in items)
            ShowItem(item);
        // The list is a copy, as DeleteBoardElement removes entries from the dictionary that is
        // being compared.
        foreach (var gone in _boardElements.Keys.Except(items.Select(static item => item.id.Id)).ToList())
            DeleteBoardElement(gone);
        // The notes belong to one run only. If they stayed, later items would wait for throws that
        // are long over.
        _origins.Clear();
        _departures.Clear();
        _exits.Clear();
        _results.Clear();
        _dropped = null;
        var chosen = _board.Query.GetFirstCellEntity(static cell => cell.isSelected);
        foreach (var selector in (SceneObject[])[_boardSelector, _lockedSelector])
        {
            // At most one of the two marks is on: a free cell gets the plain one, a cell that
            // isn't free gets the locked one. Without a chosen cell both are off.
            selector.Active = chosen != null && chosen.IsFree == (selector == _boardSelector);
            if (chosen != null)
                Put(selector, chosen.position.Position);
        }
    }

    /// <summary>Tapping an item that is locked or lies under a hedge shakes the lock or the hedge.</summary>
    private void Refuse(BoardElementPosition place)
    {
        // The hedge comes first: an item that lies under one isn't asked for its lock.
        if (_hedges.TryGetValue(place, out var hedge))
        {
            PartMotion.Of(hedge).Wiggle(6, 0.5f);
            Sound(SoundFxType.BoxWiggleCreate);
            // It looks over its hedge, into the place above.
            if (_hedgehog.Active && _visited is { } visited && (place == visited || place == visited + BoardElementPosition.Up))
                Startle(visited);
        }
        else if (_board.Query.GetItemEntityByPosition(place) is { IsFree: false } item)
        {
            _boardElements[item.id.Id].ShakeLock();
            Sound(SoundFxType.BoxWiggleChains);
        }
    }

    private void ShowTwoTaps(BoardElementPosition place)
    {
        Put(_hand.SceneObject, place);
        _tapTwice.ExecuteSafe();
    }

    private BaseCommand[] TwoTaps() => [.. OneTap(), .. OneTap()];
    private BaseCommand[] OneTap() => [Steps.Shift(_hand.Finger, x: 14, y: -26, seconds: 0.08f), Steps.Shift(_hand.Finger, seconds: 0.08f)];

    /// <summary>A hedgehog looks out from behind a hedge, but never over an open place: those belong to the items.</summary>
    private async Task LookOut()
    {
        // Only hedges with another closed hedge directly above them qualify.
        var places = _hedges.Keys.Where(place => _hedges.ContainsKey(place + BoardElementPosition.Up)).ToList();
        if (places.Count == 0)
            return;
        // A fixed sequence instead of chance: with 10 places it takes 3, 4, 5 and so on, with 7
        // places 3, 6, 2. As 101 is prime, the step reaches every place as long as there are fewer
        // than 101 and their number stays the same.
        var place = places[(3 + _visits++ * 101) % places.Count];
        _visited = place;
        var (hedge, hidden) = (_hedges[place], new Vector2(0, -0.7f * _cell));
        Put(_hedgehog, place);
        // The resting place is 0.7 of a cell above the hedge. Together with the offset "hidden",
        // that is exactly behind the hedge.
        Placing.RectOf(_hedgehog).AnchoredPosition -= hidden;
        // The hedge covers it, and it covers those behind.
        _hedgehog.SiblingIndex = _hedgerow.ChildCount - 1;
        // The detour over the last index matters. From index 2, a direct move to a hedge at 5
        // would shift that hedge to 4 and end up in front of it. From the end, it takes the
        // hedge's index and pushes the hedge one further.
        _hedgehog.SiblingIndex = hedge.SiblingIndex;
        var motion = PartMotion.Of(_hedgehog);
        _ = PartMotion.Of(hedge).Wiggle(2.5f, 0.5f);
        await motion.Offset(Vector2.Zero, 0.45f).From(hidden).Ease(Ease.OutBack);
        var end = GameHost.Current.Clock.Now + VisitSeconds;
        // Ends early when Startle or another visit's end clears _visited.
        await Wait.Until(() => _visited == null || GameHost.Current.Clock.Now >= end, Token);
        if (_visited == null)
            await motion.Offset(new Vector2(0, 0.5f * _cell), 0.18f).Ease(Ease.OutQuad);
        _visited = null;
        await motion.Offset(hidden, 0.3f).Ease(Ease.InQuad);
        _hedgehog.Active = false;
    }

    /// <summary>It jumps and hides, so that leaves fly.</summary>
    private void Startle(BoardElementPosition place)
    {
        _visited = null;
        PartMotion.Of(_hedgehog).Scale(1, 0.3f).From(new Vector2(1.35f)).Ease(Ease.OutBack);
        Put(_leaves.SceneObject, place);
        _leaves.Play();
        Sound(SoundFxType.SpringActivation);
    }

    /// <summary>A hedge that opens shakes off its leaves, and the hedgehog hides.</summary>
    private void ShowHedge(MergeGameEntity cell)
    {
        var place = cell.position.Position;
        // The order of the two tests matters, as Remove would otherwise drop hedges that are still
        // closed. For a cell that was opened earlier there is nothing left to remove, so the
        // farewell plays once.
        if (cell.IsBox || !_hedges.Remove(place, out var hedge))
            return;
        // A view that isn't active gets the new state at once, without leaves or sound.
        if (!IsActiveAndEnabled)
        {
            hedge.DestroyNow();
            return;
        }
        _hedgehog.Active = false;
        Put(_leaves.SceneObject, place);
        _leaves.Play();
        Sound(SoundFxType.BoxRemoval);
        var motion = PartMotion.Of(hedge);
        motion.Scale(1.35f, 0.3f).Ease(Ease.OutQuad);
        motion.Alpha(0, 0.3f).Completed(hedge.Destroy);
    }

    /// <summary>
    /// A known item moves only if its place has changed or the player has just let go of it. In the
    /// second case its picture is away from its place, although the data are the same. The lock is
    /// updated in each case.
    /// </summary>
    private void ShowItem(MergeGameEntity item)
    {
        var place = item.position.Position;
        if (!_boardElements.TryGetValue(item.id.Id, out var picture))
            picture = CreateBoardElement(item, place);
        else if (picture.Place != place || picture == _dropped)
            MoveBoardElement(picture, place);
        picture.SetLockType(item.@lock.Type);
    }

    private MergeGameItemView CreateBoardElement(MergeGameEntity item, BoardElementPosition place)
    {
        var (id, picture) = (item.id.Id, new MergeGameItemView(
            PictureOf(item), MergeGameEngineViewUtils.AmountOn(_board.ItemDataProvider.Find(item.itemId.Id)), Glitters(item), _cell - 8));
        _boardElements.Add(id, picture);
        _things.Add(picture.Part);
        // It stands at its final place first; a throw or a celebration then starts from there.
        picture.StandAt(place, PointOf(place));
        if (_origins.TryGetValue(id, out var origin))
            Throw(picture, origin.Point, PointOf(place), origin.Spawner);
        else if (_results.Contains(id))
            Celebrate(picture, place);
        return picture;
    }

    private void MoveBoardElement(MergeGameItemView picture, BoardElementPosition place)
    {
        // Remembered now, because Show clears _dropped before the movement has ended and the
        // callback asks for it.
        var wasDropped = picture == _dropped;
        picture.PlayMoveScenario(place, PointOf(place), () => Choose(place, wasDropped).Forget());
    }

    /// <summary>An item without a picture gets a substitute, so that the game can still be played.</summary>
    private string PictureOf(MergeGameEntity item)
    {
        var key = _board.ItemDataProvider.PictureOf(item.itemId.Id) ?? "";
        if (HasPicture(key))
            return key;
        CoreLogger.LogError($"Failed to create board element: view item for asset key {key} not found", MergeGameEngineConst.Tag);
        return "gift";
    }

    /// <summary>Items leave a basket one by one, and only after the basket itself has landed.</summary>
    private void Throw(MergeGameItemView picture, Vector2 from, Vector2 to, MergeGameEntity? spawner)
    {
        // Times count from this Show. Three items from one basket leave after 0, 0.12 and 0.24
        // seconds. If the basket was thrown itself, its place already holds its landing time, and
        // the first item waits for that. The points serve as keys, so they must come from PointOf
        // unchanged.
        var delay = _departures.GetValueOrDefault(from);
        picture.FlyFrom(from, delay);
        _departures[from] = delay + SecondsBetweenThrown;
        _departures[to] = delay + MergeGameItemView.FlightSeconds;
        if (spawner != null)
            LetOut(_boardElements[spawner.id.Id], spawner.IsSpawner, delay).Forget();
    }

    /// <summary>Each item that leaves a basket makes it hop. After the last one, the basket disappears if it is used up.</summary>
    private async Task LetOut(MergeGameItemView spawner, bool isHeard, float delay)
    {
        await Wait.Seconds(delay, Token);
        // No hop for the last item of a used-up basket, as the basket leaves at that moment. With
        // delays of 0, 0.12 and 0.24, LeavesAfter is 0.24: the second item passes, since 0.24
        // isn't below 0.18, the third stops, since 0.24 is below 0.3. Half an interval keeps
        // rounding errors out of the comparison.
        if (spawner.LeavesAfter < delay + SecondsBetweenThrown / 2)
            return;
        spawner.Toss();
        if (isHeard)
            Sound(SoundFxType.LotusAppear);
    }

    private void Celebrate(MergeGameItemView result, BoardElementPosition place)
    {
        result.PlayIntroWithScaleScenario();
        // Items that are thrown from this place later in the same run wait until the result has
        // popped up.
        _departures[PointOf(place)] = MergeGameItemView.PopSeconds;
        Put(_sparkles.SceneObject, place);
        _sparkles.Play();
        Sound(SoundFxType.Merge);
        Choose(place, wasDropped: true).Forget();
    }

    /// <summary>Explains the item that the player has just put down.</summary>
    private async Task Choose(BoardElementPosition place, bool wasDropped)
    {
        // Celebrate calls this in the middle of Show. Waiting a frame lets Show finish before the
        // click reaches the engine.
        await Wait.NextFrame();
        if (wasDropped)
            SignalBus.Get<MergeGameEngineSignals.Click>().Invoke(_engine.EngineId, new ClickData(place, ClickSource.Auto));
    }

    /// <summary>A basket that is used up goes with the last thing that leaves it.</summary>
    private void DeleteBoardElement(int id)
    {
        _boardElements.Remove(id, out var picture);
        // The known exits come first. Otherwise, a departure time at this place means that things
        // were thrown from here, and the basket waits for the last of them. All others vanish
        // where they are.
        var home = PointOf(picture!.Place!);
        if (_exits.TryGetValue(id, out var exit))
            picture.Leave(exit - home, _results.Count > 0 ? 0.12f : 0.35f);
        else if (_departures.TryGetValue(home, out var next))
            LeaveLast(picture, next - SecondsBetweenThrown).Forget();
        else
            picture.Leave(Vector2.Zero, 0.35f);
    }

    private async Task LeaveLast(MergeGameItemView spawner, float delay)
    {
        // Set before waiting, so that LetOut can tell which item is the last.
        spawner.LeavesAfter = delay;
        await Wait.Seconds(delay, Token);
        Sound(SoundFxType.ShuffleSound);
        spawner.Leave(Vector2.Zero, 0.35f);
    }

    /// <summary>True for items worth a tap: those that hold others, and the highest treasures.</summary>
    private bool Glitters(MergeGameEntity item) => item.hasSpawn || item.isResource && _board.ChainDataProvider.IsMaxLevelItem(item.itemId.Id);

    /// <summary>
    /// Without a sound manager the board stays silent.
    /// </summary>
    private static void Sound(SoundFxType sound) => SoundManager.Instance?.PlaySoundFx(sound, 0, isLooping: false);

    /// <summary>
    /// An item that isn't on the board starts at the producer's button, if there is one.
    /// </summary>
    private Vector2 PointOf(MergeGameEntity item) =>
        item.isOnBoard || Producer == null ? PointOf(item.position.Position) : Local(Producer.Transform.Position);
    /// <summary>
    /// The board's middle is zero and y grows upwards, while rows count downwards. With 7 columns,
    /// 9 rows and cells of 100, row 0, column 0 is at (-300, 400).
    /// </summary>
    private Vector2 PointOf(BoardElementPosition place) => new Vector2(place.Column - (_columns - 1) / 2f, (_rows - 1) / 2f - place.Row) * _cell;
    private Vector2 PointAt(Vector2 pixels, PointerEvent pointer) => Local(pointer.Camera!.ToWorld(pixels));

    private Vector2 Local(Vector3 world)
    {
        var local = Placing.RectOf(this).ToLocal(world);
        return new Vector2(local.X, local.Y);
    }

    /// <returns>Returns null beside the board.</returns>
    private BoardElementPosition? GetBoardPositionFromPointer(Vector2 pixels, PointerEvent pointer)
    {
        // The reverse of PointOf: with 7 columns and 9 rows, (-3, 4) gives row Floor(4.5 - 4) = 0
        // and column Floor(-3 + 3.5) = 0. Floor is needed because a plain cast would turn -0.1
        // into 0 and count points just outside as the first row or column.
        var point = PointAt(pixels, pointer) / _cell;
        var place = new BoardElementPosition((int)MathF.Floor(_rows / 2f - point.Y), (int)MathF.Floor(point.X + _columns / 2f));
        return _board.Query.GetCellEntityByPosition(place) == null ? null : place;
    }

    private void Put(SceneObject part, BoardElementPosition place)
    {
        var point = PointOf(place);
        part.At(point.X, point.Y);
    }
}
