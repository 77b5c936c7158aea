using Data;

namespace Modules.LevelChest.Scripts.ImprovedLevelChest.Data;

/// <summary>One chest of the list. It is full when the player has won this number of levels.</summary>
public sealed class LevelChestReward : IEquatable<LevelChestReward>
{
    public int level;
    public List<GiftData> gifts = [];

    public bool Equals(LevelChestReward? other) =>
        ReferenceEquals(this, other) || other != null && level == other.level && GiftData.CompareGifts(gifts, other.gifts);

    public override bool Equals(object? obj) => Equals(obj as LevelChestReward);
    public override int GetHashCode() => HashCode.Combine(level, gifts.Count);
}
