/*
 * Finds the classes marked LoadedAtStart, sorts them by Place and calls the static LoadData of
 * each inside one BaseData.SaveTogether. The argument is true only if the mark has ConvertsOldData
 * and the old "Progress" value is above 0.
 */
using System.Reflection;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;

namespace Nelvora.Game.Persistence;

/// <summary>Loads the older models of the player, and saves them with one write.</summary>
public sealed class LoadLegacyDataCommand
{
    private const string OldFormatKey = "Progress";

    public void Execute() => BaseData.SaveTogether(static () =>
    {
        var hasOldFormat = LegacyKeyValueStore.GetInt(OldFormatKey, 0) > 0;
        foreach (var (holder, mark) in Holders())
            LoaderOf(holder)(mark.ConvertsOldData && hasOldFormat);
        // Deleted after the loop, once the conversions have run. If the key stayed, the next start
        // would convert again.
        if (hasOldFormat)
            LegacyKeyValueStore.DeleteKey(OldFormatKey);
    });

    /// <summary>The models of all features, in their order.</summary>
    public static IEnumerable<(Type Holder, LoadedAtStartAttribute Mark)> Holders() =>
        from holder in ReflectionUtility.GetTypesWithAttribute<LoadedAtStartAttribute>()
        let mark = holder.GetCustomAttribute<LoadedAtStartAttribute>()
        orderby mark.Place
        select (holder, mark);

    /// <summary>
    /// LoadData is a static of the generic base class, which reflection finds on the holder only
    /// with FlattenHierarchy.
    /// </summary>
    private static Func<bool, object> LoaderOf(Type holder) =>
        holder.GetMethod(nameof(BaseData<,>.LoadData), BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!
            .CreateDelegate<Func<bool, object>>();
}
