namespace Brambello.Desktop;

public sealed class NoWindowException() : Exception("No window can be opened: there is no screen here, or it offers no OpenGL 3.3.");
