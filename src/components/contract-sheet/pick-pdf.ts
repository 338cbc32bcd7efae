import { translate, type MessageKey } from '@/locale/locale'
import { pickDocuments, type PickedFile } from '@/platform/device/pickers'
import { showToast } from '@/platform/device/toast'
import { MB } from '@/utils/number-format'

const CONTRACT_PDF_MAX_BYTES = 100 * MB

const isPdfFileName = (name: string) => /.\.pdf$/i.test(name)

/** Why a file cannot be sent as a signed contract; "" when it can. */
function contractPdfProblem({ name, size }: Pick<PickedFile, 'name' | 'size'>) {
  if (!isPdfFileName(name)) return 'common.contractSheetPdfOnly'
  return size > CONTRACT_PDF_MAX_BYTES ? 'common.contractSheetPdfTooLarge' : ''
}

/** Lets the user pick a PDF; undefined, with the reason told, when there is none to send. Call it within a tap. */
export async function pickContractPdf(): Promise<PickedFile | undefined> {
  const { files, error } = await pickDocuments({ extensions: ['pdf'] })
  const [file] = files
  const problem: MessageKey | '' = file
    ? contractPdfProblem(file)
    : error && 'common.contractSheetPickFailed'
  if (problem) showToast(translate(problem))
  return problem ? undefined : file
}
