using Core.Data.Runtime;
using Data.DataBaseNS;

namespace Quillfen.Nelvora.States;

/// <summary>The player's own models, old and new ones, by the class of what they hold.</summary>
public sealed class StateDataModelProvider : IDataModelProvider
{
    private readonly ILogger _logger;
    private readonly Dictionary<Type, IBaseData> _dataCache = [];
    private readonly Dictionary<Type, IDataModel> _dataModelCache = [];

    public StateDataModelProvider(ILogger logger, IDataModel[] models)
    {
        _logger = logger;
        foreach (var model in models)
            _dataModelCache[DataTypeOf(model)] = model;
    }

    /// <summary>Makes one for each strategy.</summary>
    public sealed class Factory(ILogger logger, IDataModel[] models)
    {
        public StateDataModelProvider Create() => new(logger, models);
    }

    public static Type DataTypeOf(IDataModel model)
    {
        for (var type = model.GetType(); type != null; type = type.BaseType)
        {
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(DataModel<>))
                return type.GetGenericArguments()[0];
        }
        throw new NullReferenceException($"Couldn't find instance property for type {model.GetType().FullName}");
    }

    public object? Get(Type type) => IsLegacy(type) ? HolderOf(type)?.ModelObject : _dataModelCache.GetValueOrDefault(type)?.DataRaw;

    public void Save(Type type)
    {
        if (IsLegacy(type))
            HolderOf(type)?.Save();
        else
            _dataModelCache.GetValueOrDefault(type)?.Save();
    }

    /// <summary>
    /// Ends when the device keeps all that was saved before. Nothing may be ahead of it: after a sudden end the device's
    /// states count as the newer ones.
    /// </summary>
    public Task Written() => Task.WhenAll(_dataModelCache.Values.OfType<IWritableDataModel>().Select(static model => model.Written()));

    private static bool IsLegacy(Type type) => type.IsSubclassOf(typeof(DataModel));

    private IBaseData? HolderOf(Type type)
    {
        if (_dataCache.TryGetValue(type, out var known))
            return known;
        if (BaseData.HolderOf(type) is { } holder)
            return _dataCache[type] = holder;
        _logger.Error($"Couldn't find data type for {type.FullName}", StateConst.Tag);
        return null;
    }
}
