using Nelvora.Game.HoleGame.Catalogue;
using Quillfen.Nelvora.Common.Common;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The presents of one step of the streak; at step 0 there are none.</summary>
public sealed class LevelStreakRewardAnimationData
{
    public int Step { get; set; }
    public List<LevelStreakRewardData> RewardsData { get; } = [];
}

/// <summary>One present, and the item that it is on the board.</summary>
public sealed record LevelStreakRewardData(PreBoosterKind Kind, HoleGameItemConfig ItemConfig);

/// <summary>The presents have fallen, or won't.</summary>
public sealed class LevelWinStreakAnimationCompleteSignal : Signal;
