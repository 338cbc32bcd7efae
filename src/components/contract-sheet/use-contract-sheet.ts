import { computed, markRaw, reactive, ref } from 'vue'
import type { OrderDocumentType } from '@/api/contracts'
import { ossProxyUrl } from '@/api/object-address'
import { uploadOssFile } from '@/api/object-storage'
import { getSessionId } from '@/api/tokens'
import { holdsPermission } from '@/composables/actions/require-permission'
import { useActions } from '@/composables/actions/use-actions'
import { tellWaiting } from '@/composables/loading/tell-waiting'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { missingPermissionText } from '@/composables/texts/permission-text'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { hasPermission } from '@/stores/session'
import type { ContractRoleAdapter } from './contract-adapter'
import { buildOrderDocRows, orderDocSignedText, type ContractDocRow } from './contract-rows'
import { openPdfDocument } from './open-pdf'
import type { OrderDocument } from './order-documents'
import { pickContractPdf } from './pick-pdf'

export interface ContractSheetOptions {
  /** The documents that the page has of the order that it is about. */
  documents?: () => readonly OrderDocument[] | undefined
  /** Reads anew what the page shows, after a copy was handed in or refused. */
  reload: () => Promise<unknown>
}

/**
 * The documents that one side signs for an order: it reads them, signs them on paper, and hands in the scans.
 *
 * `const { openContracts, contractSheet } = useContractSheet(BUYER_CONTRACT_ADAPTER, { reload: list.refresh })` with
 * `<contract-sheet v-bind="contractSheet" />`
 */
export function useContractSheet(
  adapter: ContractRoleAdapter,
  { documents: documentsOfPage, reload }: ContractSheetOptions,
) {
  const { role, signPermission } = adapter
  const show = ref(false)
  const orderId = ref(0)
  /** The document in sight; "" for the first one. */
  const activeDocType = ref<OrderDocumentType | ''>('')

  const { record, loading, failed, load, refresh } = useRecordLoader(
    async () => {
      const id = orderId.value
      return { id, documents: await adapter.loadDocs(id) }
    },
    { needs: 'user' },
  )
  /** Those of another order never show. */
  const documents = computed(
    () =>
      documentsOfPage?.() ??
      (record.value?.id === orderId.value ? record.value.documents : undefined),
  )
  const rows = computed(() => documents.value && buildOrderDocRows(documents.value, true, role))

  const maySign = computed(() => !signPermission || hasPermission(signPermission))
  /** What seems to be missing for it has been looked for in the newest profile. */
  const isChecked = ref(false)
  async function checkPermission() {
    isChecked.value = false
    if (signPermission) await holdsPermission(signPermission)
    isChecked.value = true
  }

  const { busy: opening, openFile } = useActions({
    openFile: async (row: ContractDocRow, getAddress: () => Promise<string>) =>
      openPdfDocument(await getAddress(), row.contractNo || row.typeText),
  })
  const openOriginal = (row: ContractDocRow) =>
    openFile(row, () => adapter.previewUrl(orderId.value, row.documentType))
  const openUploaded = (row: ContractDocRow) =>
    openFile(row, async () => ossProxyUrl(row.uploadedFileUrl))

  /** Hands in the scan of a document; false when it is no longer wanted. */
  async function handIn(id: number, { documentType, contractNo }: ContractDocRow, path: string) {
    const session = getSessionId()
    const { key } = await uploadOssFile(path)
    // Whoever signs in meanwhile has no part in this contract.
    if (getSessionId() !== session) return false
    // With another price it is another contract than the one that was signed.
    const isSame = (document: OrderDocument) =>
      document.documentType === documentType && document.contractNo === contractNo
    if (!(await adapter.loadDocs(id)).some(isSame)) {
      showToast(translate('buyerOrderSign.changed'))
      return false
    }
    await adapter.uploadSigned(id, documentType, key)
    return true
  }

  const { isBusy, send } = useActions(
    {
      async send(id: number, row: ContractDocRow, path: string) {
        try {
          return await tellWaiting(handIn(id, row, path))
        } finally {
          await Promise.all([reload(), documentsOfPage?.() ? undefined : refresh()])
        }
      },
    },
    { keyOf: (id) => id },
  )

  /** The copy goes to the order for which it was picked, whichever one the sheet shows by then. */
  async function pickSigned(row: ContractDocRow): Promise<void> {
    const id = orderId.value
    const file = await pickContractPdf()
    if (file) await send(id, row, file.path)
  }

  /** Shows the documents of an order, on request with one of them opened at once. */
  function openContracts(id: number, type: OrderDocumentType | '' = ''): void {
    if (id <= 0) return
    orderId.value = id
    activeDocType.value = type
    show.value = true
    void checkPermission()
    if (!documents.value) void load()
    else if (!documentsOfPage?.()) void refresh()
    const row = rows.value?.find(({ documentType }) => documentType === type)
    if (row) void openOriginal(row)
  }

  function signOnScreen(): void {
    show.value = false
    void openPage(adapter.signUrl!(orderId.value))
  }

  return {
    openContracts,
    openUploaded,
    contractSheet: reactive({
      show,
      onClose: () => (show.value = false),
      documents: markRaw({ record: rows, loading, failed, load }),
      signing: {
        activeDocType,
        maySign,
        /** Why not; "" until that is sure. */
        refusal: computed(() =>
          isChecked.value && !maySign.value ? missingPermissionText(signPermission!) : '',
        ),
        signedText: computed(() => orderDocSignedText(documents.value ?? [], true, role)),
        /** A document is on its way to the reader. */
        opening,
        /** A signed copy is on its way to the order. */
        uploading: computed(() => isBusy(orderId.value)),
        pick: (row: ContractDocRow) => {
          activeDocType.value = row.documentType
          void openOriginal(row)
        },
        openOriginal,
        openUploaded,
        pickSigned,
        signOnScreen: adapter.signUrl && signOnScreen,
      },
    }),
  }
}

/** What can be done in an open contract sheet, and what of it is under way. */
export type ContractSigning = ReturnType<typeof useContractSheet>['contractSheet']['signing']
