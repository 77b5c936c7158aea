/*
 * Holds one reward of a saved level, with MessagePack keys that start at 1.
 */
using MessagePack;

namespace Modules.HoleGame.SharedData;

[MessagePackObject]
public sealed class HoleGameRecoveryRewardsMapItem
{
    [Key(1)] public string? Type;
    [Key(2)] public string? Name;
    [Key(3)] public int Amount;
}
