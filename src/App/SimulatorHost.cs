using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Tools.Simulator;

namespace Brambello.App;

/// <summary>Plays the simulator's saved tasks without a window, and leaves out the frames in which nothing is due.</summary>
internal sealed class SimulatorHost(SceneWorld world)
{
    public void Play()
    {
        Log.Sink += static entry =>
        {
            if (entry.Level == LogLevel.Info)
                Console.WriteLine(entry.Text);
        };
        world.Find("panels")?.DestroyNow();
        var simulator = PuzzleSimulator.Instance;
        simulator.IsWatched = false;
        simulator.OnDeserialize();
        if (simulator.mPSimulateTasks.Count == 0)
            Log.Error($"There is no task in {SimulatorFiles.TaskFile}. Add one with ./play --simulator.");

        simulator.StartEvent();
        var hopping = new Hopping(world);
        while (simulator.IsBusy)
        {
            BackgroundWork.Instance.Finish();
            hopping.Play();
        }

        world.Quit();
    }
}
