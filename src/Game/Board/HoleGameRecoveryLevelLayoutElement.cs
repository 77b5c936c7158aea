/*
 * Carries one item's state into and out of a saved level with MessagePack, which identifies the
 * members by key number, not by name. Keep each number with its member, or older saves would load
 * values into the wrong place; give new members unused numbers.
 */
using MessagePack;

namespace Modules.HoleGame.Runtime.Recovery.Data;

/// <summary>An item in the format of a saved level.</summary>
[MessagePackObject]
public sealed class HoleGameRecoveryLevelLayoutElement
{
    [Key(0)] public bool Consumed;
    [Key(1)] public string? ItemId;
    [Key(2)] public int Index;
    [Key(3)] public Vector3 Position;
    [Key(4)] public Vector3 Rotation;
    [Key(5)] public float Scale;
    [Key(6)] public bool IsGrouped;
    [Key(7)] public int GroupId;
    [Key(8)] public bool ActivatePhysicsOnAwake;
    [Key(9)] public int ShrunkAmount;
    [Key(10)] public int BlockerDependencyGroupId;
    [Key(11)] public bool IsInLevelReward;
    [Key(12)] public bool IsDlbTreatment;
    [Key(13)] public bool Hidden;
    [Key(14)] public int CurrentDynamicStep;
    [Key(15)] public float StepProgress;
    [Key(16)] public bool IsDynamicItem;
}
