using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Analytics;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>An answer to the question whether to give a level up.</summary>
public abstract class BaseFailScreenContentFlowButton(ButtonType type) : GameView
{
    public ButtonType Type => type;

    /// <summary>Shows it, if it belongs to this loss.</summary>
    public virtual void Activate() => SceneObject.Active = true;

    /// <summary>Nothing is left that the player should know first.</summary>
    public virtual void OnSequenceCompleted() { }
}

/// <summary>Leads out of the level.</summary>
public sealed class LeaveLevelButton : BaseFailScreenContentFlowButton
{
    private readonly Action _leave;

    /// <param name="type">What reports call it.</param>
    /// <param name="make">Its look, around what a press does.</param>
    /// <param name="pressed">Hears of each press.</param>
    /// <param name="leave">What it stands for.</param>
    public LeaveLevelButton(ButtonType type, Func<Action, Button> make, Action<BaseFailScreenContentFlowButton> pressed, Action leave) : base(type)
    {
        _leave = leave;
        make(() => pressed(this)).SceneObject.With(this);
    }

    public override void OnSequenceCompleted() => _leave();
}
