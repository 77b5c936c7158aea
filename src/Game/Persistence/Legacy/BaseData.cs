using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;

namespace Data.DataBaseNS;

/// <summary>What all holders share.</summary>
public static class BaseData
{
    private static readonly PerRun<bool> Deferred = new(static () => false);

    /// <summary>While many models are written: whoever clears it saves the store once.</summary>
    public static bool DeferStoreFlush
    {
        get => Deferred.Value;
        set => Deferred.Value = value;
    }

    /// <summary>The holder of a model's class, whether it was used already or not.</summary>
    public static IBaseData? HolderOf(Type modelType)
    {
        var holder = ReflectionUtility.GetImplementingTypes(typeof(BaseData<,>), modelType).FirstOrDefault();
        return (IBaseData?)holder?.BaseType!.GetProperty(nameof(BaseData<,>.Instance))!.GetValue(null);
    }
}
