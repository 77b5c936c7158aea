using Nelvora.Core.Signals;

namespace Data.DataBaseNS;

/// <summary>The base of the older kept models. A record is found by its class's short name: renaming a class loses what players have.</summary>
public class DataModel
{
    public string Version = "0";
}

/// <summary>A model's holder, for code that knows only the model's class.</summary>
public interface IBaseData
{
    object ModelObject { get; }
    void Save();
}

/// <summary>How newer services reach a holder without knowing it.</summary>
public interface ISaveLoadData<T>
{
    T Load();
    void Save(T model);
}

/// <summary>Sent after a model was written. Carries its class.</summary>
public sealed class LegacyDataModelSavedSignal : Signal<Type>;
