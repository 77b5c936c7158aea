using Data.DataBaseNS;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.LevelScreens;

/// <summary>The name of the player's next level. Players who have won all levels play rounds instead.</summary>
public static class LevelName
{
    /// <summary>
    /// The name of a masters' round that was broken off and is finished after new levels have come. It no longer counts as a round.
    /// </summary>
    public const string ExpiredRound = "Hole Master";

    public static string Next(INelvoMasterProgressService? masters) => masters?.HasJoined() == true
        ? LocalizationUtil.GetLocalizedNelvoMasterLevelText(NextNumber(masters))
        : LocalizationUtil.GetLocalizedLevelText(NextNumber(masters));

    public static int NextNumber(INelvoMasterProgressService? masters) =>
        (masters?.HasJoined() == true ? masters.GetProgress() : PlayerData.Progress) + 1;
}
