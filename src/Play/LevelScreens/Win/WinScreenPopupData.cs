using Data;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>All that the win screen shows.</summary>
/// <param name="CongratsKey">The key of the words of praise; without a translation the message itself is shown.</param>
public sealed record WinScreenPopupData(
    string CongratsMessage, string CongratsKey, int EarnedCoin, int InLevelEarnedCoin, int InLevelEarnedPacks, int EarnedGoldenTile,
    bool ShowContinueButton, float TimeLeft, bool HasJoinedNelvoMasters, bool IsBonusLevel, WinScreenLevelChestData LevelChestData,
    WinScreenArguments WinScreenArguments, int StarsCount, bool ShowTimeLeft, WinScreenFeatureProgressData? WinScreenFeatureProgressData = null)
{
    public int Multiplier { get; } = WinScreenArguments.Multiplier;
}

/// <summary>The levels won towards the next chest, and its contents if they are known before it is full.</summary>
public sealed record WinScreenLevelChestData((int Won, int Needed) CurrentProgress, List<GiftData>? Gifts = null);
