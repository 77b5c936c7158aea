namespace Data.DataBaseNS;

/// <summary>Reaches a holder for services that are given their model.</summary>
public abstract class HolderSaveLoad<T, P> : ISaveLoadData<T> where T : DataModel, new() where P : BaseData<T, P>, new()
{
    public T Load() => BaseData<T, P>.Instance.model;

    public void Save(T model)
    {
        BaseData<T, P>.Instance.model = model;
        BaseData<T, P>.SaveData();
    }
}
