using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>What a series of wins brings into a level.</summary>
public interface IHoleGameWinStreakController
{
    /// <summary>What is to fall onto the board of this level.</summary>
    LevelStreakRewardAnimationData StreakRewardAnimationData { get; }

    /// <summary>The numbers of one kind; nothing when the configuration doesn't know it.</summary>
    Dictionary<string, JToken>? GetWinStreakConfig(PreBoosterKind kind);

    /// <summary>Already put on the board of this level.</summary>
    bool GetWinStreakPreboostersCreated();
}
