/*
 * Holds the state of one item as plain fields, without logic: its place, its groups and how far it
 * has come in its own movement.
 */
using System.Numerics;

namespace Modules.HoleGame.Runtime.Recovery.Data;

/// <summary>One item as a broken-off level is kept.</summary>
public sealed class HoleGameRecoveryLevelLayoutElement
{
    public int Index;
    public string? ItemId;
    public Vector3 Position, Rotation;
    public float Scale;
    public bool Consumed, IsGrouped;
    public int GroupId, BlockerDependencyGroupId, ShrunkAmount;
    public bool ActivatePhysicsOnAwake, IsInLevelReward, IsDlbTreatment, Hidden, IsDynamicItem;
    public int CurrentDynamicStep;
    public float StepProgress;
}
