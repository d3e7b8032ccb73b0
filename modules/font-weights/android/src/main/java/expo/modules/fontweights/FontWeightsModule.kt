package expo.modules.fontweights

import android.graphics.Typeface
import android.net.Uri
import com.facebook.react.common.assets.ReactFontManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class FontWeightsModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("FontWeights")

    AsyncFunction("add") { family: String, file: String ->
      ReactFontManager.getInstance().addCustomFont(family, Typeface.createFromFile(Uri.parse(file).path))
    }
  }
}
