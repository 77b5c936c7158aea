using Nelvora.Game.Presentation.Scenarios;
using Quillfen.ScenarioEditor;

namespace Common.ScenarioEditor;

/// <summary>A script as a view holds it: written in code, or stored as one JSON text for each step.</summary>
[System.Runtime.CompilerServices.CollectionBuilder(typeof(Scenario), nameof(Of))]
public sealed partial class Scenario : ScenarioBase, IEngineObjectSaver
{
    private readonly List<BaseCommand> commands = [];
    private bool _isCommandsLoaded;
    /// <summary>The loading page plays before there are any.</summary>
    private Container? _services;

    public List<string> commandsJson = [];
    public readonly List<SavedObjectEntry> savedObjects = [];

    /// <summary>Runs by itself when the view is first active.</summary>
    public bool playOnStart;

    /// <summary>Ends with the view's being switched off, not only with the view.</summary>
    public bool stopOnDisable;

    /// <summary>A run after a cancellation works; otherwise it does nothing until the token is restored.</summary>
    public bool uncancelTokenOnPlay;
    public bool loopScenario;

    public ILogger? Logger { get; set; }

    /// <summary>Whether failed steps are logged.</summary>
    public bool ShouldReportScenarioErrors { get; private init; }

    public override List<BaseCommand> Commands => commands;

    /// <summary>Makes a scenario out of steps. It can be played again after a cancellation, and reports its errors.</summary>
    public static Scenario Of(ReadOnlySpan<BaseCommand> steps)
    {
        var scenario = new Scenario { uncancelTokenOnPlay = true, ShouldReportScenarioErrors = true, _isCommandsLoaded = true };
        scenario.commands.AddRange(steps);
        return scenario;
    }

    [Inject]
    public void Inject(Container container)
    {
        _services = container;
        foreach (var command in commands)
            GiveServices(command);
    }

    public override void SetParameter<T>(T parameter)
    {
        foreach (var command in commands)
            (command as BaseCommand<T>)?.SetParameter(parameter);
    }

    public override void MuteWarmUpIgnoreCommands()
    {
        LoadCommands();
        foreach (var command in commands)
            command.muted |= command.SkipDuringWarmup;
    }

    public void Save(string? key, object savedObject)
    {
        if (savedObjects.Find(entry => entry.key == key) is { } known)
            known.savedObject = savedObject;
        else
            savedObjects.Add(new SavedObjectEntry { key = key, savedObject = savedObject });
    }

    public object? Restore(string? key) => savedObjects.Find(entry => entry.key == key)?.savedObject;

    public void RemoveStoredObjectByKey(string? key)
    {
        if (savedObjects.FindIndex(entry => entry.key == key) is >= 0 and var index)
            savedObjects.RemoveAt(index);
    }

    /// <summary>The stored script stays as it is.</summary>
    public void RemoveCommandByIndex(int index)
    {
        commands[index].ReleaseResources(this);
        commands.RemoveAt(index);
    }

    protected override void OnWake()
    {
        Logger ??= _services?.TryResolve<ILogger>();
        RestoreCancelToken();
    }

    protected override void OnStart()
    {
        if (playOnStart)
            Execute();
    }

    protected override void OnDisable()
    {
        IsInExecution = false;
        if (stopOnDisable)
        {
            CancelExecution();
            commands.ForEach(static command => command.Stop());
        }
        commands.ForEach(static command => command.Dispose());
    }

    /// <summary>Steps of a view that is gone have nothing left to work on.</summary>
    protected override void OnDestroy() => CancelExecution();

    /// <summary>Loads the steps once. If one can't be read, the script keeps those before it.</summary>
    private void LoadCommands()
    {
        if (_isCommandsLoaded)
            return;
        _isCommandsLoaded = true;
        foreach (var text in commandsJson)
        {
            var command = ScriptReader.Read(text);
            command.OnRestore(this);
            command.Init();
            GiveServices(command);
            commands.Add(command);
        }
    }

    private void GiveServices(BaseCommand command)
    {
        if (command.InjectCommand)
            _services?.Inject(command);
    }
}
