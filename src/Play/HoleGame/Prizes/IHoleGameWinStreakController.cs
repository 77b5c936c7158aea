using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The gifts that a win streak brings into a level.</summary>
public interface IHoleGameWinStreakController
{
    /// <summary>The gifts that fall onto the board of this level.</summary>
    LevelStreakRewardAnimationData StreakRewardAnimationData { get; }

    /// <summary>Returns the configured values for one kind, or null if there are none.</summary>
    Dictionary<string, JToken>? GetWinStreakConfig(PreBoosterKind kind);

    /// <summary>True if the gifts are already on the board of this level.</summary>
    bool GetWinStreakPreboostersCreated();
}
