using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>A tile of the wall. It only reports a tap; the code that takes the payment then breaks it.</summary>
public sealed class PickingGameBoardTileComponent : Component
{
    private readonly string _eventId;
    private readonly int _stageIndex;
    private readonly SceneObject _cover;
    private readonly ParticleSystem _shards;
    private readonly ScenarioBase _brokeTile;

    /// <param name="eventId">The id of the event that receives the taps.</param>
    /// <param name="stageIndex">The stage of its board.</param>
    /// <param name="x">The column.</param>
    /// <param name="y">The row.</param>
    /// <param name="size">In canvas units.</param>
    /// <param name="layer">The material of the tile.</param>
    /// <param name="isBroken">True if the tile was already dug.</param>
    public PickingGameBoardTileComponent(string eventId, int stageIndex, int x, int y, float size, PickingGameLayer layer, bool isBroken)
    {
        _eventId = eventId;
        _stageIndex = stageIndex;
        X = x;
        Y = y;
        IsTileBroken = isBroken;
        Pressable(Group(size, size, _cover = Group(size, size)), $"tile {x},{y}", OnClick).SceneObject.With(this);
        Shade = Group(size, size);
        Shade.Add(PickingGameArt.Shade());
        Crumbs = Group(size, size);
        Crumbs.Active = isBroken;
        _cover.Add(PickingGameArt.Tile(layer, x, y));
        SceneObject.Add(_shards = PickingGameArt.Shards(layer));
        Shade.Active = _cover.Active = !isBroken;
        _brokeTile = [Meanwhile(Sound(SoundFxType.BoxDamageCrate)), Hide(_cover, Shade), Show(Crumbs), Play(_shards)];
    }

    /// <summary>Lies below all tiles.</summary>
    public SceneObject Shade { get; }

    /// <summary>The crumbs on the earth of a broken tile.</summary>
    public SceneObject Crumbs { get; }
    public int X { get; }
    public int Y { get; }
    public bool IsTileBroken { get; private set; }

    public void BreakTile()
    {
        if (IsTileBroken)
            return;
        IsTileBroken = true;
        _brokeTile.ExecuteSafe();
    }

    private void OnClick()
    {
        if (!IsTileBroken)
            SignalBus.Get<PickingGameTileClickedSignal>().Invoke(_eventId, new PickingGameTileClickedPayload(X, Y, _stageIndex));
    }
}
