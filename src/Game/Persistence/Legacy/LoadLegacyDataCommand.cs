using Data.DataBaseNS;
using Modules.LiveEvent.Scripts;

namespace Nelvora.Game.Persistence;

/// <summary>Loads all older models, and saves them with one write.</summary>
public sealed class LoadLegacyDataCommand
{
    private const string OldFormatKey = "Progress";

    /// <summary>The order matters: later models ask earlier ones. Only the marked ones know the format of the first versions.</summary>
    private static readonly (Action<bool> Load, bool Converts)[] Holders =
    [
        (static converts => GameSettingsData.LoadData(converts), true),
        (static converts => PlayerData.LoadData(converts), true),
        (static converts => LiveEventCredentialsData.LoadData(converts), false),
    ];

    public void Execute()
    {
        BaseData.DeferStoreFlush = true;
        try
        {
            var hasOldFormat = LegacyKeyValueStore.GetInt(OldFormatKey, 0) > 0;
            foreach (var (load, converts) in Holders)
                load(converts && hasOldFormat);
            if (hasOldFormat)
                LegacyKeyValueStore.DeleteKey(OldFormatKey);
        }
        finally
        {
            BaseData.DeferStoreFlush = false;
            LegacyKeyValueStore.Save();
        }
    }
}
