using System.Reflection;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Data.DataBaseNS;

/// <summary>What all holders have in common. Above all, it saves several models in one write.</summary>
public static class BaseData
{
    private static readonly PerRun<bool> Deferred = new(static () => false);

    /// <summary>True while many models are being written. The code that sets it back must save the store once.</summary>
    public static bool DeferStoreFlush
    {
        get => Deferred.Value;
        set => Deferred.Value = value;
    }

    /// <summary>The caller stands within <see cref="SaveTogether"/>.</summary>
    public static bool IsSavingTogether => PlayerPrefs.Current.IsInOneWrite;

    /// <summary>
    /// Everything that the work saves reaches the disk in one write: all of it or nothing. The work must not await anything. If it throws, what it
    /// has saved until then stays; use <see cref="SaveOrUndo"/> where the player pays for something.
    /// </summary>
    public static void SaveTogether(Action work) => PlayerPrefs.Current.InOneWrite(work);

    /// <summary>
    /// Like <see cref="SaveTogether"/>, for things that have a price, or are tried again later: if the work throws, everything that it has saved
    /// is undone, on the disk and in the models.
    /// </summary>
    public static void SaveOrUndo(Action work) => PlayerPrefs.Current.AllOrNothing(work);

    /// <summary>The holder of a model's class, whether it was used already or not.</summary>
    public static IBaseData? HolderOf(Type modelType) =>
        ReflectionUtility.GetImplementingTypes(typeof(BaseData<,>), modelType).Select(InstanceOf).Cast<IBaseData>().FirstOrDefault();

    /// <summary>All holders of this type, including those of later modules.</summary>
    public static IEnumerable<T> HoldersThatAre<T>() => ReflectionUtility.GetImplementingTypes(typeof(T)).Select(InstanceOf).Cast<T>();

    private static object? InstanceOf(Type holder) =>
        holder.GetProperty(nameof(BaseData<,>.Instance), BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetValue(null);
}
