using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Tutorial;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>A hand and a sentence show a new player the next unknown action: plant something, merge two items, claim a prize.</summary>
internal sealed class MergeLesson : Component, IEachFrame
{
    private const double Round = 1.7;
    private const float WayShare = 0.7f, Tap = 30, FromAbove = 180, FromTheRight = 137, LoadAlpha = 0.65f;
    private const string Arrival = MiniGameConst.MergeChainGameFtueStep1,
        FirstSeed = MiniGameConst.MergeChainGameFtueStep2,
        FirstMerge = MiniGameConst.MergeChainGameFtueStep3,
        FirstPrize = MiniGameConst.MergeChainGameFtueStep4,
        MapOpened = MiniGameConst.MergeChainGameFtueStep5,
        MapClosed = MiniGameConst.MergeChainGameFtueStep6;

    /// <summary>The key of the lessons that the player has had; all gardens share it.</summary>
    private const string Known = "merge_garden";

    private static readonly (string, string) Fetch = ("MERGE_FETCH", "You won a prize! Tap “Prizes”.");

    private readonly MergeGarden _garden;
    private readonly MergeGameBoardView _board;
    private readonly ItemSelectionInfoController _info;
    private readonly SceneObject _bag, _prizes;
    private readonly TutorialHandController _hand = new();

    /// <summary>The item that the hand drags. It stands upright, although the hand is turned.</summary>
    private readonly SceneObject _load = Group(0, 0).Turn(-FromAbove);
    private readonly string _eventId;
    private readonly TutorialsDataModel? _tutorials;

    /// <summary>The steps that were learned in this visit, even if that isn't saved.</summary>
    private readonly HashSet<string> _learnt = [];
    private SceneObject? _from, _to;
    private string? _step;

    public MergeLesson(
        string eventId, MergeGarden garden, MergeGameBoardView board, ItemSelectionInfoController info,
        SceneObject bag, SceneObject prizes, TutorialsDataModel? tutorials)
    {
        _eventId = eventId;
        _garden = garden;
        _board = board;
        _info = info;
        _bag = bag;
        _prizes = prizes;
        _tutorials = tutorials;
        Group(0, 0, _hand.Off()).Fill().With(this);
        _hand.SceneObject.Add(_load);
        _load.SiblingIndex = 0;
        Placing.RectOf(_load).MotionAlpha = LoadAlpha;
    }

    /// <summary>Chooses the next step. Call it whenever something has happened.</summary>
    public void ShowNext()
    {
        var done = _step;
        (_from, _to, _step) = FindNext();
        if (_from == null)
            _hand.Deactivate();
        Load();
        var lesson = _from == _bag ? ItemSelectionInfoController.Plant : _from == _prizes ? Fetch : ItemSelectionInfoController.Merge;
        _info.Teach(_from == null ? null : lesson);
        // The board's own hints are switched off meanwhile, since they would point at something else.
        if (!_garden.OrdersController.IsFinished && (_from != null || done != null))
            _garden.Engine.Board.EngineConfig.IsHintEnabled = _from == null || _from == _prizes;
        if (done != null && done != _step)
            Learn(done);
        if (_step is FirstSeed or FirstPrize)
            Learn(_step == FirstSeed ? Arrival : FirstPrize);
        // A player who has planted something knows the way back to the garden.
        if (done == FirstSeed && _step != FirstSeed)
            SignalBus.Get<MiniGameTutorialSeenSignal>().Invoke(_eventId);
    }

    /// <summary>A player who has opened the map knows where prizes wait, even without claiming one.</summary>
    public void OnMapOpened()
    {
        if (_step != FirstPrize)
            return;
        Learn(MapOpened);
        ShowNext();
    }

    public void OnMapClosed()
    {
        if (!IsNews(MapOpened))
            Learn(MapClosed);
    }

    /// <summary>Places the hand in each frame, since things move, and have no place at first.</summary>
    public void EachFrame()
    {
        if (!_from.Alive())
            return;
        // The hand is hidden while a popup covers the thing it points at.
        _hand.SceneObject.Active = SceneObject.SiblingIndex == SceneObject.Parent!.ChildCount - 1;
        var share = (float)(GameHost.Current.Clock.UnscaledNow % Round / Round);
        var way = _to.Alive() ? float.Clamp(share / WayShare, 0, 1) : 0;
        // For the plants and the map's button, the hand comes from above: there is a text below the plants, and the screen ends below the button.
        // At the button it leans over, and is smaller, to stay off the text above and the number of prizes.
        _hand.Turn(_to.Alive() ? FromAbove : _from == _prizes ? FromTheRight : 0);
        _hand.Transform.LocalScale = _from == _prizes ? new Vector3(0.7f) : _from == _bag ? new Vector3(0.84f) : Vector3.One;
        var start = _from == _prizes
            ? Placing.RectOf(_prizes).ToWorld(new Vector3(-48, Placing.RectOf(_prizes).Size.Y / 2 - 26, 0))
            : _from.Transform.Position;
        _hand.SetPosition(Vector3.Lerp(start, _to.Alive() ? _to.Transform.Position : default, way * way * (3 - 2 * way)));
        Carry(way < 1);
        Placing.RectOf(_hand.Finger).MotionOffset = _to.Alive() ? Vector2.Zero : new Vector2(Tap, -Tap) * MathF.Abs(MathF.Sin(share * MathF.Tau));
    }

    private void Load()
    {
        while (_load.ChildCount > 0)
            _load.Child(0).DestroyNow();
        if (_to != null)
            _load.Add(Icon(_from!.Name, MergeGameItemView.Size));
    }

    /// <summary>When the carried plant arrives, its twin swells for a moment, unless the player is holding that twin.</summary>
    private void Carry(bool isOnItsWay)
    {
        if (_load.Active && !isOnItsWay && _to.Alive() && Placing.RectOf(_to).MotionScale == Vector2.One)
            PartMotion.Of(_to).Scale(1, 0.4f).From(new Vector2(1.3f)).Ease(Ease.OutBack);
        _load.Active = isOnItsWay;
    }

    /// <returns>Also returns the step's name, for reports.</returns>
    private (SceneObject? From, SceneObject? To, string? Step) FindNext()
    {
        var wishes = _garden.OrdersController;
        if (wishes.IsFinished)
            return (null, null, null);
        if (_garden.IsNew && IsNews(FirstSeed))
            return (_bag, null, FirstSeed);
        if (!wishes.Orders.Skip(1).Any(wishes.IsCompleted) && IsNews(FirstMerge))
            return _garden.FindPair() is var (item, twin) ? (_board.Find(item), _board.Find(twin), FirstMerge) : (_bag, null, FirstMerge);
        return wishes.UnclaimedOrdersAmount > 0 && !wishes.Orders.Exists(wishes.IsClaimed) && IsNews(MapOpened)
            ? (_prizes, null, FirstPrize) : (null, null, null);
    }

    private bool IsNews(string step) => !_learnt.Contains(step) && _tutorials?.GetMetaData(Known, step, false) != true;

    /// <summary>Saves a lesson as seen, and reports it once.</summary>
    private void Learn(string step)
    {
        if (!IsNews(step))
            return;
        _learnt.Add(step);
        _tutorials?.SetMetaData(Known, step, true);
        SignalBus.Get<MiniGameTutorialStepClicked>().Invoke(_eventId, step);
    }
}
