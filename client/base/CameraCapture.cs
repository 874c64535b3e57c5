namespace VemraUtil;

/// <summary>Writes what one camera sees into a picture file, to be shared.</summary>
public static class CameraCapture
{
    public static IEnumerator SaveCapture(string savePath, Camera? camera, int w, int h, float size)
    {
        if (!camera.Exists())
            yield break;
        yield return Wait.EndOfFrame;
        using var picture = Capture.View(camera, w, h, size);
        Files.Write(savePath, Capture.ToPng(picture));
    }
}
