/*
 * Runs as one BaseData.SaveTogether: ConfigurationReceivers gets the whole configuration first,
 * then the sections of it that aren't null, under their keys from GameConfigKeys, and last the
 * extra properties in others whose names it knows.
 */
using Core.GameLoop;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Configuration;

/// <summary>Hands the configuration that counts to the holders of its sections. An empty section leaves what they have.</summary>
public sealed class UpdateResolvedRuntimeDataCommand
{
    public void Execute(GameConfig resolved, params IEnumerable<JProperty> others) => BaseData.SaveTogether(() =>
    {
        ConfigurationReceivers.Give(ConfigurationReceivers.Whole, resolved);
        foreach (var (key, property) in GameConfigKeys.All)
        {
            if (property.GetValue(resolved) is not { } section)
                continue;
            ConfigurationReceivers.Give(key, section);
            // A group is given as a whole and then again member by member, under each member's
            // remote key; members that are null are skipped like empty sections.
            foreach (var member in section is IGroupOfKeys ? section.GetType().GetProperties() : [])
                if (member.GetValue(section) is { } value)
                    ConfigurationReceivers.Give(GameConfigKeys.RemoteKey(member), value);
        }
        foreach (var section in others.Where(static section => ConfigurationReceivers.IsKnown(section.Name)))
            ConfigurationReceivers.Give(section.Name, LocalConfigAsset.TextOf(section.Value));
    });
}
