namespace Quillfen.Nelvora.Foundation;

/// <summary>A service of the whole run: everything bound to this contract is initialised once at the start.</summary>
public interface IService
{
    Task InitializeAsync();
    Task DeinitializeAsync();
}

/// <summary>A kept model: loaded before any service starts; saving only marks it, the write follows after the frame.</summary>
public interface IDataModel
{
    object DataRaw { get; }
    void Save();
    Task Load();
}

/// <summary>Shows the loading scene when the root container is ready.</summary>
public interface IEngineInitializer
{
    Task Initialize();
}
