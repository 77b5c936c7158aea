/*
 * Holds the state of moving platforms and carriers in MessagePack form, one entry per group, so
 * that a level can be resumed. The numbered keys give each field its place in the stored data:
 * fields can be renamed freely, but a changed or reused number misreads data that was saved
 * before.
 */
using MessagePack;

namespace Modules.HoleGame.Runtime.Recovery.Data;

[MessagePackObject]
public sealed class HoleGameMovingPlatformRecoveryData
{
    [Key(0)] public Dictionary<int, HoleGameMovingPlatformGroupRecoveryData>? PlatformGroups;
}

[MessagePackObject]
public sealed class HoleGameMovingPlatformGroupRecoveryData
{
    [Key(0)] public int GroupId;
    [Key(1)] public float PathProgress;
    [Key(2)] public int CurrentPathIndex;
    [Key(3)] public float CurrentPauseTimer;
    [Key(4)] public bool IsMovingForward;
    [Key(5)] public Vector3 PlatformPosition;
}

[MessagePackObject]
public sealed class HoleGameCarrierRecoveryData
{
    [Key(0)] public Dictionary<int, HoleGameCarrierGroupRecoveryData>? CarrierGroups;

    /// <summary>The group on whose carrier each item rides.</summary>
    [Key(1)] public Dictionary<int, int>? ItemToCarrierMapping;
}

[MessagePackObject]
public sealed class HoleGameCarrierGroupRecoveryData
{
    [Key(0)] public int GroupId;
    [Key(1)] public int CarrierItemIndex;
    [Key(2)] public Vector3 LastPosition;
}
