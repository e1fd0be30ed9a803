using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Packing;

/// <summary>
/// Runs the jobs that have something new to do, on all cores, and puts their results together.
/// The result of a job is kept under the hash of all that went into it, so a state that was built before is found again, also in a moved folder.
/// </summary>
public sealed class ContentPacker(string outputFolder, string version)
{
    private readonly string cacheFolder = Path.Combine(outputFolder, "cache");
    private readonly string stampFile = Path.Combine(outputFolder, "cache", "packed");
    private readonly string checkedFile = Path.Combine(outputFolder, "cache", "checked");
    private readonly ConcurrentDictionary<string, byte[]> hashes = [];

    /// <summary>How many jobs had something new to do.</summary>
    public int JobsRun { get; private set; }

    /// <summary>Looks at a folder with all of the packed content, before that takes the place of the old.</summary>
    public Action<string, Problems>? Check { get; init; }

    /// <summary>Content that is packed already is checked again when this has changed.</summary>
    public string CheckStamp { get; init; } = "";

    /// <summary>Leaves the packed content as it was when there is any problem.</summary>
    public void Pack(IReadOnlyList<Job> jobs, Problems problems)
    {
        string[] results = new string[jobs.Count];
        Parallel.For(0, jobs.Count, i => results[i] = Path.Combine(cacheFolder, Key(jobs[i])));
        string stamp = string.Join('\n', results.Select(Path.GetFileName).Prepend(version));
        if (IsPacked(stamp))
        {
            if (!File.Exists(checkedFile) || File.ReadAllText(checkedFile) != CheckStamp)
                RunCheck(outputFolder, problems);
            return;
        }

        var fresh = Enumerable.Range(0, jobs.Count).Where(i => !File.Exists(results[i])).ToList();
        JobsRun = fresh.Count;
        Parallel.ForEach(Partitioner.Create(fresh, EnumerablePartitionerOptions.NoBuffering), i => Run(jobs[i], results[i], problems));
        if (problems.Any)
            return;

        var files = Combine(jobs, results, problems);
        if (problems.Any)
            return;

        string trialFolder = Path.Combine(cacheFolder, "trial");
        if (Directory.Exists(trialFolder))
            Directory.Delete(trialFolder, recursive: true);
        Parallel.ForEach(files, file => file.Value.Save(Path.Combine(trialFolder, file.Key)));
        RunCheck(trialFolder, problems);
        if (problems.Any)
            return;

        File.Delete(stampFile);
        foreach (string file in files.Keys)
        {
            string target = Path.Combine(outputFolder, file);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Move(Path.Combine(trialFolder, file), target, overwrite: true);
        }

        foreach (string folder in (string[])[Output.ArchiveFolder, Output.ClipFolder])
        {
            Clean(Path.Combine(outputFolder, folder), [.. files.Keys.Select(file => Path.Combine(outputFolder, file))]);
            Manifest.Write(Path.Combine(outputFolder, folder), version);
        }

        Clean(cacheFolder, [.. results, checkedFile]);
        File.WriteAllText(stampFile, string.Join('\n', files.Keys) + "\n\n" + stamp);
    }

    private void RunCheck(string folder, Problems problems)
    {
        Check?.Invoke(folder, problems);
        if (!problems.Any)
            File.WriteAllText(checkedFile, CheckStamp);
    }

    private bool IsPacked(string stamp) =>
        File.Exists(stampFile)
        && File.ReadAllText(stampFile).Split("\n\n") is [var files, var last]
        && last == stamp
        && files.Split('\n').All(file => File.Exists(Path.Combine(outputFolder, file)));

    private string Key(Job job)
    {
        var task = job.Build.Method;
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"{CodeStamp.Of(job.Build)} {task.DeclaringType}.{task.Name}"));
        foreach (string file in (IEnumerable<string>)[job.Source.File, .. job.OtherInputs])
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(outputFolder, file)));
            hash.AppendData(hashes.GetOrAdd(file, HashOf));
        }

        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    private static byte[] HashOf(string file)
    {
        using var content = File.OpenRead(file);
        return SHA256.HashData(content);
    }

    private static void Run(Job job, string resultFile, Problems problems)
    {
        var output = new Output();
        var own = new Problems();
        try
        {
            job.Build(job.Source, output, own);
        }
        catch (Exception error)
        {
            own.Add(job.Source.File, 0, error.ToString());
        }

        if (own.Any)
            problems.Add(own);
        else
            output.Save(resultFile);
    }

    private static SortedDictionary<string, ArchiveWriter> Combine(IReadOnlyList<Job> jobs, string[] results, Problems problems)
    {
        var files = new SortedDictionary<string, ArchiveWriter>(StringComparer.Ordinal);
        var names = new UniqueNames(problems);
        foreach (var (job, result) in jobs.Zip(results))
        {
            using var made = Archive.Open(result);
            foreach (var entry in made.Entries)
            {
                var (file, path) = Output.Place(entry);
                if (!files.TryGetValue(file, out var writer))
                    files.Add(file, writer = new ArchiveWriter());
                if (!writer.Add(path, made, entry))
                    problems.Add(job.Source.File, 0, $"another file makes {path} too");
                names.Add(job.Source, made, entry);
            }
        }

        return files;
    }

    private static void Clean(string folder, IReadOnlyCollection<string> keep)
    {
        if (!Directory.Exists(folder))
            return;

        // Windows has two separators, and only full paths agree on one.
        foreach (string file in Directory.EnumerateFiles(folder).ExceptBy(keep.Select(Path.GetFullPath), Path.GetFullPath).ToList())
            File.Delete(file);
    }
}
