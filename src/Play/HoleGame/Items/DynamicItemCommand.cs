using System.Numerics;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>One way in which an item moves by itself. Each item has its own copy, so a command may keep state in its fields.</summary>
public abstract class DynamicItemCommand
{
    /// <summary>Called before its step begins for the first time.</summary>
    public virtual void Initialize(HoleGameItemView itemView, Vector3 startPosition) { }

    /// <summary>Called in each physics step while it is its turn.</summary>
    public abstract void Execute(HoleGameItemView itemView, float deltaTime);
    public virtual void OnEnter(HoleGameItemView itemView) { }
    public virtual void OnExit(HoleGameItemView itemView) { }

    /// <summary>Called right before a step in which the item is over the hole.</summary>
    public virtual void ItemInRangeOnHole() { }
    public virtual DynamicItemCommand Clone() => (DynamicItemCommand)MemberwiseClone();
}
