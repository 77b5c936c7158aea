using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.LevelScreens;

/// <summary>What the player's next level is called. Whoever has won them all plays rounds.</summary>
public static class LevelName
{
    private static bool IsInRounds => ServiceLocator.Get<INelvoMasterProgressService>()?.HasJoined() == true;

    public static int NextNumber => NumberOf(IsInRounds);

    public static string Next() => Next(IsInRounds);

    public static string Next(bool isInRounds) =>
        isInRounds ? LocalizationUtil.GetLocalizedNelvoMasterLevelText(NumberOf(isInRounds)) : LocalizationUtil.GetLocalizedLevelText(NumberOf(isInRounds));

    private static int NumberOf(bool isInRounds) => (isInRounds ? ServiceLocator.Get<INelvoMasterProgressService>()?.GetProgress() ?? 0 : PlayerData.Progress) + 1;
}
