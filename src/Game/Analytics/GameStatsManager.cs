using Core.Event;
using Data.DataBaseNS;
using Logger.Services;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Analytics;

/// <summary>Statistics about the player's game. Nobody collects them yet: they stand in the log.</summary>
public static class GameStatsManager
{
    public static void OnRefill(RefillUsageReason reason) => Tell($"refill {reason.type} {(int)reason.amount}");
    public static void LifeFinishedEvent() => Tell("LifeFinished");
    public static void BlueLifeFinished() => Tell("BlueLifeFinished");
    public static void PiggyBankBroken() => Tell("PiggyBankBroken");
    public static void HardcorePlayer() => Tell("hardcore_player");
    public static void OnLevelStart(LevelEntranceDetails details) => Tell($"level start {details.levelProperty?.GetLevelId()}");
    public static void OnLevelRestart() => Tell("level restart");
    public static void PreLevelWon() => Tell("pre level won");
    public static void OnLevelWon() => Tell("level won");
    public static void OnLevelCancelled(LevelState levelState) => Tell($"level cancelled {levelState}");
    public static void OnLevelRevived(FailReason failReason) => Tell($"level revived {EnumToText.FailReasonToText(failReason)}");
    public static void PreBoosterPopUpOpened(int progress, LevelDifficulty levelDifficulty, bool isRvEligible) =>
        Tell($"PreBoosterPopUpOpened {progress} {levelDifficulty} {(isRvEligible ? 1 : 0)}");
    public static void RefillPopupOpened(int progress) => Tell($"refill_popup_opened {progress}");
    public static void OutOfLifePopupClosed(string reason, int price) => Tell($"out_of_life_popup_close {reason} {price}");
    public static void OutOfCoins(string reason, int price) => Tell($"out_of_coins {reason} {price}");
    public static void OnLobbyScreenLevelButtonDown() => Tell("on_lobby_screen_level_button_down");
    public static void LevelCompatibilityPopup(string step, int boardId, string reason = "") => Tell($"level_compatibility_popup_{step} {boardId} {reason}");
    public static void SpecialEventPopupClicked(OnlineSpecialEvent specialEvent, string page) => Tell($"special_event_popup_clicked {specialEvent.eventName} {specialEvent.action} {page}");
    public static void PlayerIdCopied(string source) => Tell($"Copy ID {source}");

    private static void Tell(string statistic) => CoreLogger.Log(statistic, "statistics");
}
