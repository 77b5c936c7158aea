using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>
/// One way in which an item moves by itself. Each item has its own copy, so a command may keep state in its fields. When the item comes back
/// into sight, the copy is a new one: whatever it needs then must be set in <see cref="Initialize"/> or <see cref="OnReturn"/>.
/// </summary>
public abstract class DynamicItemCommand
{
    /// <summary>
    /// The seconds of the step for which its work is done. Needed only by a command that goes on while the item
    /// isn't driven, and so gets ahead of its step.
    /// </summary>
    public virtual float SecondsDone => 0;

    /// <summary>Called before its step begins for the first time.</summary>
    /// <param name="startPosition">Where the item stood when the level began.</param>
    public virtual void Initialize(HoleGameItemView itemView, Vector3 startPosition) { }

    /// <summary>Called in each physics step while it is its turn.</summary>
    public abstract void Execute(HoleGameItemView itemView, float deltaTime);
    public virtual void OnEnter(HoleGameItemView itemView) { }

    /// <summary>
    /// Called instead of <see cref="OnEnter"/> if the item was out of sight, or the level interrupted, after so many seconds of the step.
    /// </summary>
    public virtual void OnReturn(HoleGameItemView itemView, float seconds) => OnEnter(itemView);
    public virtual void OnExit(HoleGameItemView itemView) { }

    /// <summary>Called right before a step in which the item is over the hole.</summary>
    public virtual void ItemInRangeOnHole() { }
    public virtual DynamicItemCommand Clone() => (DynamicItemCommand)MemberwiseClone();
}
