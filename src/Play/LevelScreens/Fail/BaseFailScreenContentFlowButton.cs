using Nelvora.Game.Analytics;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>An answer to the question whether to give a level up. Only used if <c>are_you_sure_new_logic</c> is false.</summary>
public abstract class BaseFailScreenContentFlowButton(ButtonType type) : GameView
{
    /// <summary>Raised when the button was tapped.</summary>
    public event Action<BaseFailScreenContentFlowButton>? OnButtonClickEvent;

    public ButtonType GetButtonType() => type;

    /// <summary>Shows it, if it belongs to this loss.</summary>
    public virtual void Activate() => SceneObject.Active = true;

    /// <summary>Called when the player has seen everything important.</summary>
    public virtual void OnSequenceCompleted() { }

    protected void InvokeOnButtonClick() => OnButtonClickEvent?.Invoke(this);
}

/// <summary>Leads out of the level.</summary>
public sealed class LeaveLevelButton : BaseFailScreenContentFlowButton
{
    private readonly Action _leave;

    /// <param name="type">The button's name in reports.</param>
    /// <param name="make">Creates the button around the action.</param>
    /// <param name="leave">The action of the button.</param>
    public LeaveLevelButton(ButtonType type, Func<Action, Button> make, Action leave) : base(type)
    {
        _leave = leave;
        make(InvokeOnButtonClick).SceneObject.With(this);
    }

    public override void OnSequenceCompleted() => _leave();
}
