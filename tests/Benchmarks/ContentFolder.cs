namespace Velmor.Benchmarks;

internal static class ContentFolder
{
    public static string Path { get; } = Find();

    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (File.Exists(System.IO.Path.Combine(folder.FullName, "Velmor.slnx")))
                return System.IO.Path.Combine(folder.FullName, "content");
        }
        throw new DirectoryNotFoundException("The benchmarks run from the repository, where the authored game lies.");
    }
}
