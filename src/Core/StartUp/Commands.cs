using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Foundation.Commands;

namespace Quillfen.Nelvora.Foundation.Commands
{
    /// <summary>One step of the start.</summary>
    public interface ICommand
    {
        Task ExecuteAsync();
    }
}

namespace Nelvora.Core.StartUp
{
    public interface IStartUpCommandSequence
    {
        void Create();
        Task RunAsync();
    }

    /// <summary>Runs commands strictly one after another; one that fails ends the row.</summary>
    public sealed class CommandSequencer
    {
        private readonly Queue<ICommand> _commands = new();

        public void AddCommand(ICommand command) => _commands.Enqueue(command);

        public async Task Launch()
        {
            while (_commands.TryDequeue(out var command))
            {
                StartLog.Add($"command {command.GetType().Name}");
                await command.ExecuteAsync();
            }
        }
    }

    /// <summary>Sets up what the data models and services need while they start. The program lists the commands.</summary>
    public abstract class StartUpCommandSequenceBase(Container diContainer) : IStartUpCommandSequence
    {
        private readonly CommandSequencer _sequencer = new();

        public void Create()
        {
            ServiceLocator.Clear();
            AddCommands();
        }

        public Task RunAsync() => _sequencer.Launch();

        protected abstract void AddCommands();

        protected void Add<T>() where T : class, ICommand => _sequencer.AddCommand(diContainer.Create<T>());
    }
}
