using Core.Data.Runtime;
using Nelvora.Core.Signals;

namespace Nelvora.Game.Tests.Persistence;

/// <summary>Large enough that writing it takes a while. If a file is incomplete, its numbers differ.</summary>
public sealed class TestRecord
{
    public int First;
    public int[] Between = new int[20_000];
    public int Last;

    public void Set(int number) => (First, Last) = (number, number);
}

public sealed class TestModel(IFileSystem files, ILogger logger, DataModelDirtyObserver observer)
    : DataModel<TestRecord>(observer, files, logger, "Test")
{
    public TestModel(IFileSystem files) : this(files, new Screens.FakeLogger(), new DataModelDirtyObserver()) { }

    /// <summary>Ends when the model's file has been written again.</summary>
    public async Task NextWrite()
    {
        var written = new TaskCompletionSource();
        void Hear(IDataModel model) => written.TrySetResult();
        SignalBus.Get<DataModelSavedSignal>().Subscribe(Hear);
        await written.Task;
        SignalBus.Get<DataModelSavedSignal>().Unsubscribe(Hear);
    }
}
