using Brambello.Engine.Text;

namespace Brambello.Engine.Tests.Text;

/// <summary>The game's fonts, from where the build installs them.</summary>
public static class GameFonts
{
    public static Font Latin => Read("baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf");
    public static Font Korean =>
        Read("baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf", "jua/400Regular/Jua_400Regular.ttf", "noto-sans-kr/800ExtraBold/NotoSansKR_800ExtraBold.ttf");
    public static Font Japanese =>
        Read("m-plus-rounded-1c/800ExtraBold/MPLUSRounded1c_800ExtraBold.ttf", "noto-sans-sc/800ExtraBold/NotoSansSC_800ExtraBold.ttf");

    public static byte[] File(string path) => System.IO.File.ReadAllBytes(Path.Combine(Folder, path));

    private static Font Read(params string[] paths) => Font.Read(paths[0], paths.Select(File));

    private static string Folder
    {
        get
        {
            const string place = "content/node_modules/@expo-google-fonts";
            for (var up = new DirectoryInfo(AppContext.BaseDirectory); up is not null; up = up.Parent)
                if (Directory.Exists(Path.Combine(up.FullName, place)))
                    return Path.Combine(up.FullName, place);
            throw new DirectoryNotFoundException($"{place} is missing: run npm ci in content.");
        }
    }
}
