/*
 * Puts a shell script called notify-send into a temporary folder, makes that folder the whole PATH
 * and checks what DesktopNotice hands to it. PATH belongs to the whole process, so Dispose puts
 * the old one back.
 */
using Velmor.Engine.Platform;

namespace Velmor.Engine.Tests.Platform;

/// <summary>The desktop's own notices, with a program in the place of the real one.</summary>
public sealed class DesktopNoticeTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-notice").FullName;
    private readonly string? _path = Environment.GetEnvironmentVariable("PATH");

    [Fact]
    public async Task A_notice_reaches_the_desktop_as_it_is_and_none_is_missed_where_there_is_no_such_thing()
    {
        if (!OperatingSystem.IsLinux())
            return;
        string heard = Path.Combine(_folder, "heard"), program = Path.Combine(_folder, "notify-send");
        // The script writes one argument per line to a side file and then renames it, so "heard"
        // is complete once it exists. As PATH holds nothing else, mv is called by its full path.
        await File.WriteAllTextAsync(program, $"#!/bin/sh\nprintf '%s\\n' \"$@\" > '{heard}.part'\n/bin/mv '{heard}.part' '{heard}'\n");
        File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        Environment.SetEnvironmentVariable("PATH", _folder);

        DesktopNotice.Show("--Mill", "$(reboot) & <b>flour</b>");
        // Waits for at least a minute, in steps of 10 ms, as the script runs in a process of its
        // own.
        for (int i = 0; i < 6000 && !File.Exists(heard); i++)
            await Task.Delay(10);
        // The "--" ends the options, so a title that starts with dashes stays a title. The text
        // has its markup escaped, and the shell does not run what stands in it.
        Assert.Equal(["--app-name=Velmor", "--", "--Mill", "$(reboot) &amp; &lt;b&gt;flour&lt;/b&gt;"], await File.ReadAllLinesAsync(heard));

        File.Delete(program);
        // With the program gone, showing a notice must not throw, neither the first time nor
        // again.
        DesktopNotice.Show("Mill", "flour");
        DesktopNotice.Show("Mill", "flour");
    }

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("PATH", _path);
        Directory.Delete(_folder, recursive: true);
    }
}
