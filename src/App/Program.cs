using Brambello.App;
using Brambello.Desktop;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

using var run = new Run().Enter();
var world = new World();
Demo.Start(world);
using var window = new GameWindow(world, "Brambello");
for (int i = 0; i < 60 && !window.CloseAsked; i++)
{
    window.ReadInput();
    world.Frame(1 / 60.0);
    window.Show();
}
window.Save("/tmp/first.png");
