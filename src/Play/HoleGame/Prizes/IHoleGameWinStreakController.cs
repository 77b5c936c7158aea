using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The gifts that a win streak brings into a level.</summary>
public interface IHoleGameWinStreakController
{
    /// <summary>The gifts that fall onto the board of this level.</summary>
    LevelStreakRewardAnimationData StreakRewardAnimationData { get; }

    /// <summary>The numbers of one kind; nothing when the configuration doesn't know it.</summary>
    Dictionary<string, JToken>? GetWinStreakConfig(PreBoosterKind kind);

    /// <summary>Already put on the board of this level.</summary>
    bool GetWinStreakPreboostersCreated();
}
