using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>A hand shows somebody new the next thing that he has never done: grow something, merge two, fetch a prize.</summary>
internal sealed class MergeLesson : Component, IEachFrame
{
    private const double Round = 1.7;
    private const float WayShare = 0.7f, Tap = 30;
    private const string FirstMerge = "MergeChainStep3";

    private readonly MergeGarden _garden;
    private readonly MergeBoardView _board;
    private readonly SceneObject _grow, _prizes;
    private readonly TutorialHandController _hand = new();
    private readonly string _eventId;
    private SceneObject? _from, _to;
    private string? _step;

    public MergeLesson(string eventId, MergeGarden garden, MergeBoardView board, SceneObject grow, SceneObject prizes)
    {
        (_eventId, _garden, _board, _grow, _prizes) = (eventId, garden, board, grow, prizes);
        Group(0, 0, _hand.Off()).Fill().With(this);
    }

    /// <summary>Whenever something has happened.</summary>
    public void ShowNext()
    {
        var done = _step;
        (_from, _to, _step) = FindNext();
        if (_from != null)
            _hand.Activate();
        else
            _hand.Deactivate();
        if (done != null && done != _step)
            SignalBus.Get<MiniGameTutorialStepClicked>().Invoke(_eventId, done);
    }

    /// <summary>Things move, and at first they have no place yet: so the hand looks for them anew.</summary>
    public void EachFrame()
    {
        if (!_from.Alive())
            return;
        var share = (float)(GameHost.Current.Clock.UnscaledNow % Round / Round);
        var way = _to.Alive() ? float.Clamp(share / WayShare, 0, 1) : 0;
        _hand.SetPosition(Vector3.Lerp(_from.Transform.Position, _to.Alive() ? _to.Transform.Position : default, way * way * (3 - 2 * way)));
        Placing.RectOf(_hand.Finger).MotionOffset = _to.Alive() ? Vector2.Zero : new Vector2(Tap, -Tap) * MathF.Abs(MathF.Sin(share * MathF.Tau));
    }

    /// <returns>Also the step's name, for the reports.</returns>
    private (SceneObject? From, SceneObject? To, string? Step) FindNext()
    {
        var wishes = _garden.Orders;
        if (_garden.IsNew)
            return (_grow, null, "MergeChainStep2");
        if (!wishes.Orders.Skip(1).Any(wishes.IsCompleted))
            return _garden.FindPair() is var (item, twin) ? (_board.Find(item), _board.Find(twin), FirstMerge) : (_grow, null, FirstMerge);
        return wishes.UnclaimedOrdersAmount > 0 && !wishes.Orders.Exists(wishes.IsClaimed) ? (_prizes, null, "MergeChainStep5") : (null, null, null);
    }
}
