/*
 * Checks how a data model gathers saves, writes them one at a time and loads them again. A save
 * only marks the model; the observer, which the host calls after each frame, begins the write, so
 * a test must run the host to see one. SlowDisk holds each write open until Finish is called,
 * which lets a test place saves, deletes and failures around it. Loading completes at once,
 * because SlowDisk answers reads with finished tasks.
 */
using System.Text;
using Core.Data.Runtime;
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;

namespace Nelvora.Game.Tests.Persistence;

public sealed class DataModelTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly SlowDisk _disk = new();
    private readonly FakeLogger _logger = new();
    private readonly DataModelDirtyObserver _observer = new();
    private readonly TestModel _model;

    public DataModelTests()
    {
        _model = new TestModel(_disk, _logger, _observer);
        // Writes begin from here, so without this line Begun would stay 0.
        _host.On(FramePhase.AfterFrame, _observer.LateTick);
        _model.Load().Forget();
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void SavesDuringAFrameAndAWriteBecomeTwoWrites()
    {
        Save(1);
        Save(2);
        Save(3);
        // This task stands for the write that will hold the saves so far, and not for a single
        // save.
        var first = _model.Written();
        Assert.Equal(0, _disk.Begun);
        _host.Run(0.1f);
        Save(4);
        Save(5);
        var second = _model.Written();
        _host.Run(0.1f);
        // 4 and 5 have to wait while the first write is open. Two writes at once could end in the
        // wrong order and leave the older record on disk.
        Assert.Equal((1, false), (_disk.Begun, first.IsCompleted));
        _disk.Finish(true);
        _host.Run(0.1f);
        Assert.Equal((true, false), (first.IsCompleted, second.IsCompleted));
        _disk.Finish(true);
        _host.Run(0.1f);
        Assert.True(second.IsCompleted);
        // 1, 2 and 4 are missing because a write takes the record as it is when the write begins.
        Assert.Equal([3, 5], _disk.Written);
    }

    [Fact]
    public void SavesDuringAFrameAreOneWrite()
    {
        Save(1);
        Save(2);
        _host.Run(0.1f);
        _disk.Finish(true);
        _host.Run(0.1f);
        Assert.Equal(1, _disk.Begun);
    }

    [Fact]
    public void AFailedWriteDoesNotKeepLaterOnesAway()
    {
        Save(1);
        _host.Run(0.1f);
        Save(2);
        _host.Run(0.1f);
        _disk.Finish(false);
        _host.Run(0.1f);
        // The failure is logged once. The record 1 isn't written later, since the waiting write
        // already holds the newer 2.
        Assert.Contains("issue saving data Test", Assert.Single(_logger.Errors));
        _disk.Finish(true);
        _host.Run(0.1f);
        Save(3);
        _host.Run(0.1f);
        _disk.Finish(true);
        Assert.Equal([2, 3], _disk.Written);
    }

    [Fact]
    public void ADeletedModelStartsAfresh()
    {
        Save(1);
        _host.Run(0.1f);
        _model.DeleteFromDisk();
        _host.Run(0.1f);
        // The delete waits for the open write, which could otherwise bring the file back
        // afterwards.
        Assert.False(_disk.IsDeleted);
        _disk.Finish(true);
        _host.WaitFor(() => _disk.IsDeleted && _model.Data.First == 0);
    }

    /// <summary>The file is written later, or never.</summary>
    [Fact]
    public void ModelsSavedTogetherDontWaitForTheirFiles()
    {
        BaseData.SaveTogether(() => Save(1));
        // No write has begun, yet a new model reads 1. SaveTogether must therefore have stored the
        // record in another place than _disk by the time it returns.
        Assert.Equal((0, 1), (_disk.Begun, AtTheNextStart()));
        Save(2);
        _host.Run(0.1f);
        _disk.Finish(true);
        // SlowDisk doesn't copy written bytes to Content, so this 2 comes from that other place
        // too. An ordinary save has to keep it up to date, or the old 1 would return at the next
        // start.
        Assert.Equal(2, AtTheNextStart());
        _model.DeleteFromDisk();
        // A save right after the delete must not bring back the 2.
        BaseData.SaveTogether(_model.Save);
        Assert.Equal(0, AtTheNextStart());

        int AtTheNextStart()
        {
            var model = new TestModel(_disk);
            Assert.True(model.Load().IsCompletedSuccessfully);
            return model.Data.First;
        }
    }

    [Fact]
    public void UndoingASaveKeepsEarlierSaves()
    {
        Save(1);
        // The exception has to reach the caller, and the record goes back to what the earlier save
        // left, although no frame has written that yet.
        Assert.Throws<InvalidDataException>(() => BaseData.SaveOrUndo(() =>
        {
            Save(2);
            throw new InvalidDataException();
        }));
        Assert.Equal(1, _model.Data.First);
    }

    [Theory]
    [InlineData(null, 0)]
    [InlineData("", 0)]
    [InlineData("null", 0)]
    [InlineData("{\"First\":7}", 7)]
    public void AMissingOrEmptyFileIsAFreshRecord(string? content, int first)
    {
        // Json.NET turns "" and "null" into null and doesn't throw, so a null record has to be
        // replaced by a fresh one.
        _disk.Content = content;
        var model = new TestModel(_disk);
        Assert.True(model.Load().IsCompletedSuccessfully);
        Assert.Equal(first, model.Data.First);
    }

    [Fact]
    public void ABrokenFileIsSetAsideAndAFreshRecordServes()
    {
        _disk.Content = "{\"First\":";
        var model = new TestModel(_disk, _logger, _observer);
        Assert.True(model.Load().IsCompletedSuccessfully);
        Assert.Equal((0, _disk.Content), (model.Data.First, _disk.SetAside));
    }

    private void Save(int number)
    {
        _model.Data.Set(number);
        _model.Save();
    }

    /// <summary>Each write ends when the test says so.</summary>
    private sealed class SlowDisk : IFileSystem
    {
        private TaskCompletionSource<bool> _write = new();
        private int _number;

        public string? Content { get; set; }
        public int Begun { get; private set; }
        public List<int> Written { get; } = [];
        public string? SetAside { get; private set; }
        public bool IsDeleted { get; private set; }

        /// <summary>
        /// Needs a write that has begun and is still open, because SetResult throws when its source
        /// is already complete. The number is noted first: completing the task can begin the next
        /// write at once, which replaces _number.
        /// </summary>
        public void Finish(bool isSaved)
        {
            if (isSaved)
                Written.Add(_number);
            _write.SetResult(isSaved);
        }

        public Task<bool> SaveTextFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string content, string callerMemberName = "")
        {
            // Text is written only to set a broken file aside; ordinary saves arrive as bytes. The
            // check makes sure that the broken text doesn't go over the model's own file.
            Assert.Equal("GamePersistedData/Test.broken", relativeFilePath);
            SetAside = content;
            return Task.FromResult(true);
        }

        public Task<bool> SaveBinaryFileAsync(string relativeFilePath, TargetDirectory targetDirectory, byte[] content, string callerMemberName = "")
        {
            Assert.Equal("GamePersistedData/Test", relativeFilePath);
            Begun++;
            // Reads the number from the bytes, so that Written shows what would be on disk and not
            // what the model holds by then.
            _number = JsonConvert.DeserializeObject<TestRecord>(Encoding.UTF8.GetString(content))!.Last;
            _write = new TaskCompletionSource<bool>();
            return _write.Task;
        }

        public Task<string?> LoadTextFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "") =>
            Task.FromResult(Content);
        public void DeleteFile(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "") => IsDeleted = true;
        public bool FileExists(string relativeFilePath, TargetDirectory targetDirectory) => Content != null;
        /// <summary>
        /// Gives no bytes, so what a model finds on this disk comes from Content through the text
        /// method.
        /// </summary>
        public Task<byte[]?> LoadBinaryFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "") =>
            Task.FromResult<byte[]?>(null);
        public string GetFullPath(string relativeFilePath, TargetDirectory targetDirectory) => relativeFilePath;
    }
}
