/*
 * Limits how often the introduction comes, by comparing saved counts with the configured rules.
 * The counts belong to one journey, and IsInCooldown starts new ones when it is asked about
 * another. It should therefore be asked before a showing or an attempt is counted, or the count
 * goes to the former journey and is lost. Every change is saved at once.
 */
using Data.DataBaseNS;

namespace Modules.NelvoMaster.Scripts.Data;

/// <summary>The moments at which the introduction may be shown.</summary>
public enum DisplayType { None = 0, SessionStart = 1, LobbyReturn = 2 }

/// <summary>Which players see the masters' introduction, and how often.</summary>
public sealed class NelvoMasterIntroductionConfigDataModel : DataModel
{
    public bool enabled;

    /// <summary>0 promises no rewards.</summary>
    public int variant;
    public int firstLevelToShow;

    /// <summary>0 for no limit.</summary>
    public int maxLevelToShow;
    /// <summary>
    /// Unlike in maxLevelToShow, 0 doesn't lift the limit: IsInCooldown takes it as already
    /// reached.
    /// </summary>
    public int showAtSessionStartCount, showAtLobbyReturnCount;

    /// <summary>The number of sessions without the popup before it comes again.</summary>
    public int popupShownCooldown;
}

[LoadedAtStart(91), Configured("NelvoMasterIntroductionConfigData")]
public sealed class NelvoMasterIntroductionConfigData : ConfigurationData<NelvoMasterIntroductionConfigDataModel, NelvoMasterIntroductionConfigData>;

public sealed class NelvoMasterIntroductionPopupDataModel : DataModel
{
    public int PopupShownAtSessionStartCount, PopupShownAtLobbyReturnCount, AttemptToShowPopupOnSessionStartCount;

    /// <summary>The journey to which all counts belong.</summary>
    public string? BlockId;
}

[LoadedAtStart(90)]
public sealed class NelvoMasterIntroductionPopupData : BaseData<NelvoMasterIntroductionPopupDataModel, NelvoMasterIntroductionPopupData>
{
    /// <summary>
    /// Read anew at each use, because IsInCooldown replaces the model and a kept reference would
    /// point to the old one.
    /// </summary>
    private static NelvoMasterIntroductionPopupDataModel Shown => Instance.model;

    public static void SetPopupShownCount(DisplayType moment)
    {
        if (moment == DisplayType.SessionStart)
            Shown.PopupShownAtSessionStartCount++;
        else
            Shown.PopupShownAtLobbyReturnCount++;
        // Starts the cooldown again, whichever moment the popup was shown at.
        Shown.AttemptToShowPopupOnSessionStartCount = 0;
        SaveData();
    }

    public static void AttemptToShowPopupOnSessionStartCount()
    {
        Shown.AttemptToShowPopupOnSessionStartCount++;
        SaveData();
    }

    public static bool IsInCooldown(string? blockId, DisplayType moment)
    {
        // Asking has a side effect: a different journey replaces the saved counts, and the popup
        // is allowed without a look at the rules.
        if (blockId != Shown.BlockId)
        {
            Instance.model = new() { BlockId = blockId };
            SaveData();
            return false;
        }
        var rules = NelvoMasterIntroductionConfigData.Instance.model;
        // Both the cooldown and the limit of the moment must allow the popup. With a cooldown of 3
        // and a limit of 2, one showing is followed by refusals at 0, 1 and 2 attempts. At 3
        // attempts the popup may come again, since 1 is below 2. After the second showing the
        // limit holds until the journey changes.
        return Shown.AttemptToShowPopupOnSessionStartCount < rules.popupShownCooldown || (moment == DisplayType.SessionStart
            ? Shown.PopupShownAtSessionStartCount >= rules.showAtSessionStartCount
            : Shown.PopupShownAtLobbyReturnCount >= rules.showAtLobbyReturnCount);
    }
}
